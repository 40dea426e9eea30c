#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Single strikes that skills and power-ups call down.
class Strikes : public Room {
public:
    // A beam from the sky on the target or, without one, on `bypass`; tipe "omnipotent" or "thunderful".
    void shootomnipotent(Obj objtarget, Vec3 bypass, const std::string& tipe, float damage);
    void createomnipotentsplash(Vec3 pos, bool thunder, float damage);
    static void createcolliderhittusk(Vec3 pos);  // a blow worth the vorl's shot
};

}  // namespace battle
