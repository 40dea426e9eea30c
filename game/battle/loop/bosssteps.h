#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The steps of the tick that serve bosses and the tutorial stage. Each tests its own condition.
class BossSteps : public Room {
public:
    FIELD(float, bossdeadpoptime, -1);
    Obj popsAround;  // what dies in the boss's place, if anything

    void deathPops();
    void portalFlight();  // stops the tick when the stage is over
    void prisonBars();
};

}  // namespace battle
