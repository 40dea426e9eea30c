#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Lasers and arrows, for every shooter on the vorl's side. The caller works out damage and points.
class Shots : public Room {
public:
    // From postarget to pos; without an impact it is only a picture. `burns`: what it hits catches fire.
    void shootlazerfromhere(Vec3 postarget, Vec3 pos, int damage, const Template& objlazer,
                            const Template& fximpacte = {}, bool burns = false);
};

}  // namespace battle
