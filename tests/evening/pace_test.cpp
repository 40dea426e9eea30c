#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/pools.h"
#include "tests/support/simpleplayer.h"
#include "tests/support/smallbattle.h"

#include <gtest/gtest.h>

#include <set>

namespace tests {
namespace {

using battle::battle;

// The times between the moments at which something was so.
struct Gaps {
    void note(bool so) {
        ++frames;
        longest = std::max(longest, ++since);
        count += so;
        if (so) since = 0;
    }
    int frames = 0, since = 0, longest = 0, count = 0;
};

class Pace : public testing::TestWithParam<int> {};

TEST_P(Pace, TheFirstCityIsNeverEmptyOrQuietForLong) {
    SmallBattle game(GetParam());
    Gaps breaking, targets;
    std::set<int> broken;
    game.afterFrame = [&] {
        battle->health.vorlhp = battle->health.vorlhptemp;
        bool broke = false, inSight = false;
        for (const Obj& thing : battle->pools.buildinglist) {
            if (!thing || thing->nameHas("mccheckpoint")) continue;
            const auto& script = thing->get<battle::buildingscript>();
            if (script.hp < 1) broke |= broken.insert(script.buildingno).second;
            else inSight |= thing->x() > battle->mcvorl->x() && thing->x() < battle::View::right();
        }
        breaking.note(broke);
        targets.note(inSight);
    };
    ASSERT_TRUE(SimplePlayer(game).playUntil("cinematicmode == 1", 600));
    ASSERT_GT(breaking.count, 0);
    EXPECT_LE(targets.longest, framesOf(10));
    EXPECT_LE(breaking.longest, framesOf(20));  // in one street of eight a fight takes more than 10 s
    EXPECT_LE(breaking.frames / breaking.count, framesOf(3));
}

INSTANTIATE_TEST_SUITE_P(Seeds, Pace, testing::Range(1, 4));

}  // namespace
}  // namespace tests
