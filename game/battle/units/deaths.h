#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// What a unit's death leaves and pays, and the one way out of the battle for a unit.
// Whether a hit kills is the unit's own business.
class Deaths : public Room {
public:
    FIELD(int, vorlhealhpperhuman, 0);
    FIELD(int, vorlhealmpperhuman, 0);

    void cekhumandie(Object& obj, const std::string& tipe, const std::string& behavior, bool diecausemidas);
    void zapthishuman(Object& obje);
    void destroythishuman(Object& obje);
    void gosoundhumandie();

    // `horseke` is the rider's `horsetipe`.
    void createwagondestroyed(Vec3 pos);
    void createwingsaurrun(Vec3 pos, int horseke);
    void createhorserun(Vec3 pos, int horseke);
};

}  // namespace battle
