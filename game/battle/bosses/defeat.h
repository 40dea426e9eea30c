#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// A boss's death: it begins with the last hit point and ends with an event of the death clip.
class BossDefeat : public Room {
public:
    FIELD(bool, bossdefeated, false);  // from here on nothing hurts the vorl

    void bossdead();
    void bossdeadnow();
    void payForTheBoss();        // when the player leaves before that event
    bool wreckInTheWay() const;  // the winner then stays where it is
};

}  // namespace battle
