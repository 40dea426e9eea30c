#pragma once

#include "tests/support/smallbattle.h"

namespace tests {

// The first city, walked from its checkpoint up to the sword robot's line, by a vorl that can take a lot.
class BossArrival : public SmallBattle {
public:
    explicit BossArrival(uint64_t seed = 7) : SmallBattle(seed, 0, 0, "set citycheckpointselected 1") {
        for (int left = framesOf(400); !holds("object btnstorynext"); --left) {
            if (left == 0) throw LineFailed("the vorl never reached the boss");
            trample(*this);
        }
        play("set vorlhptemp 900000\nset vorlhp 900000\nrun 0.5");
    }
};

}  // namespace tests
