// How every vorl walks.
#include "game/battle/loop/march.h"
#include "game/battle/loop/score.h"
#include "game/battle/loop/walking.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/vorls/everyvorl.h"
#include "tests/vorls/provingground.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

using battle::battle;
using battle::theVorl;

class Walk : public testing::TestWithParam<int> {};

TEST_P(Walk, TheStrideKeepsUpWithARageAndTramplesWhoStandsInTheWay) {
    ProvingGround game(GetParam(), "");
    battle::humanscript& victim = game.soldier(2);
    victim.hp = victim.hptemp = game.sturdy;  // too tough for whatever attacks by itself
    victim.iminwhere = "street";
    const Obj body = victim.object;
    battle->march.cameramovespd = 0.01f;
    battle->march.titlebonusspeed = 0.0015f;
    EXPECT_TRUE(game.until([&] { return !body || !body->active() || victim.hp <= 0; }, 3)) << "he was not trampled";

    game.afterFrame = [] { battle->score.vorlptsphase = 4; };
    game.step(2);
    const float from = battle->mcvorl->x();
    game.step(10);
    EXPECT_NEAR(battle->mcvorl->x() - from, 0.16f, 0.005f);
    EXPECT_NEAR(theVorl().mcparent->animator().speed, 1.6f, 0.01f) << "or the feet would slide";

    game.house(1.5f);
    game.run(1.5f);
    ASSERT_TRUE(battle->walking.cantwalk);
    EXPECT_EQ(theVorl().mcparent->animator().speed, 1) << "it stands at its own pace";
}

TEST(Charge, EndsStandingBeforeWhatBlocksIt) {
    constexpr int charge = 4;
    ProvingGround game(battle::Vorl::ragezilla, bought("vorlskilllvl", battle::Vorl::ragezilla, charge, 0));
    battle->march.cameramovespd = 0.01f;
    battle::buildingscript& house = game.house(1.5f);
    game.play("set vorlrage 200");
    game.cast(charge);
    game.play("until vorlwaittomove == -1 20\nrun 0.1\nexpect cantwalk == 1");
    EXPECT_EQ(theVorl().mcparent->state(), 0) << "it treads on the spot";
    strike(house, game.sturdy);
    game.run(0.1f);
    EXPECT_EQ(theVorl().mcparent->state(), 1);
}

INSTANTIATE_TEST_SUITE_P(EveryVorl, Walk, testing::ValuesIn(everyVorl()));

}  // namespace
}  // namespace tests
