#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// A beam that comes straight down from the sky, bursts where it ends and fades. The burst does the damage.
class omnipotentbeam : public Component {
public:
    FIELD(bool, thunder, false);
    NEEDED_PART(mc1);  // shaft
    NEEDED_PART(mc2);  // head
    NEEDED_PART(mc3);  // where it ends

    float damage = 0;  // of the burst, as a skill

    void goomnipotent(Vec3 aim);

private:
    void step(int steps);
    int stepsDone = 0;
};

}  // namespace battle
