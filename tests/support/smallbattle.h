#pragma once

#include "tests/support/player.h"

namespace tests {

// A battle that is already running, without its help pages; battle::battle leads to its rooms.
class SmallBattle : public Player {
public:
    // `prepare` holds story lines that come before the battle opens, such as "set vorllevel[0] 40".
    explicit SmallBattle(uint64_t seed = 7, int stage = 0, int vorl = 0, const std::string& prepare = "");

    Object& addBuilding(int kind, float aheadOfVorl);
};

// What the story line `battle CITY VORL` does.
void openBattle(Player& player, int stage, int vorl);

// One logic frame of `trample SECONDS`: the vorl is kept at full health, and whatever holds it falls,
// unless that is a boss.
void trample(Player& player);

}  // namespace tests
