#include "game/battle/loop/health.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/ragezilla/ragezilla.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/battle/shootingrange.h"

#include <gtest/gtest.h>

namespace {

using battle::battle;
using tests::ShootingRange;

constexpr int stepSound = 21, waveSound = 28;

std::string mutation(int number, int level) {
    return "set vorlmutationlvl[0][" + numText(number) + "] " + numText(level) + "\n";
}

TEST(HeavyFeet, TheFirstStepAndThenEverySixthSendsAWave) {
    tests::SmallBattle game{7, 0, 0, mutation(8, 0)};
    List<int> stepsWithAWave;
    while (Sound::timesPlayed(stepSound) < 14) {
        ASSERT_LT(World::frame(), framesOf(60));
        tests::trample(game);
        if (Sound::timesPlayed(waveSound) > stepsWithAWave.size()) stepsWithAWave.add(Sound::timesPlayed(stepSound));
    }
    EXPECT_EQ(stepsWithAWave, (List<int>{1, 7, 13}));
    EXPECT_EQ(World::faults(), 0);
}

TEST(HeavyFeet, AWaveHurtsOnceAndRunsFartherWithItsLevel) {
    for (const auto [level, near, far] : {std::array{-1, 0, 0}, {0, 10, 0}, {4, 30, 30}}) {
        ShootingRange game{0, mutation(8, level)};
        battle::theVorl().goidle();
        const auto &nearHouse = game.building("small", 3), &farHouse = game.building("small", 6.5f);
        for (int step = 0; step < 6; ++step) battle::room<battle::Ragezilla>().gofootstompcharge(1);
        game.run(1.5f);
        EXPECT_EQ(1000 - nearHouse.hp, near) << level;
        EXPECT_EQ(1000 - farHouse.hp, far) << level;
    }
}

TEST(HeavyFeet, AWaveKnocksASoldierUp) {
    ShootingRange game{0, mutation(8, 4)};
    const battle::humanscript& soldier = game.soldier(game.ahead(3));
    battle::theVorl().gowalk();  // on the spot
    EXPECT_TRUE(game.until([&] { return soldier.behavior == "bouncyup" || soldier.behavior == "stumpyup"; }, 10));
}

TEST(HeavyFeet, NothingHangsFromTheFootAfterAShockPulse) {
    ShootingRange game{0, mutation(8, 0)};
    battle::Ragezilla& his = battle::room<battle::Ragezilla>();
    List<Obj> streaks;
    for (int step = 0; step < 6 && streaks.empty(); ++step) {
        his.gofootstompcharge(1);
        his.goprefootstomp(1);
        streaks = Object::findAll("fxgroundstomp(copy)");
    }
    ASSERT_EQ(streaks.size(), 4);
    his.goskillemp();
    game.run(1.5f);
    EXPECT_TRUE(battle::theVorl().mcfoot->active());
    EXPECT_TRUE(std::ranges::none_of(streaks, [](const Obj& streak) { return bool(streak); }));
}

TEST(BurnAura, StopsNoShotOfTheStreet) {
    constexpr int tower = 4;
    const auto healthLost = [](const std::string& bought) {
        tests::SmallBattle game{11, 0, 0, bought};
        game.addBuilding(tower, 6);
        game.run(10);
        return battle->health.vorlhptemp - battle->health.vorlhp;
    };
    const float without = healthLost("");
    ASSERT_GT(without, 100);
    EXPECT_GT(healthLost(mutation(0, 0)), 0.8f * without);  // the aura may also burn a gunner
}

TEST(HeavyFeet, ACutSceneHoldsTheWaveBack) {
    ShootingRange game{0, mutation(8, 0)};
    battle::theVorl().goidle();
    game.run(1.5f);
    battle->cinematicmode = true;
    for (int step = 0; step < 8; ++step) battle::room<battle::Ragezilla>().gofootstompcharge(2);
    EXPECT_EQ(game.copiesOf("fxcolliderhitgroundstomp"), 0);
    battle->cinematicmode = false;
    for (int step = 0; step < 6; ++step) {
        battle::room<battle::Ragezilla>().gofootstompcharge(2);
        EXPECT_EQ(game.copiesOf("fxcolliderhitgroundstomp"), 1);
    }
}

// ---- The other mutations, each measured as a new vorl has it and at its top level.

float damageToAHouse(ShootingRange& game, const std::function<void()>& deed) {
    const battle::buildingscript& house = game.building("small", 2.2f, 100000);
    deed();
    game.run(0.4f);
    return 100000 - house.hp;
}

float healthAfterShots(ShootingRange& game, int shots, int damage) {
    battle->health.vorlhp = 1000;
    for (int i = 0; i < shots; ++i) game.bullet("mcbullet1", damage).object.setPosition(game.ahead(0, 0.6f));
    game.run(0.1f);
    return battle->health.vorlhp;
}

template <class Gauge>
float regained(ShootingRange& game, Gauge& gauge) {
    gauge = 1;
    battle->tick.camerawait = battle->tick.cameratimer();
    game.run(2.05f);
    return gauge;
}

TEST(Mutations, EachMakesTheDifferenceThatItsCardPromises) {
    const auto claw = [] { battle->attacks.vorlgomeleeattack(); };
    const auto zap = [] { battle->attacks.vorlgorangedattack(ShootingRange::ahead(2.2f, 0.8f)); };
    const struct {
        int number;
        float least, most;
        std::function<float(ShootingRange&)> measure;
    } cases[]{
        {1, 30, 30, [](ShootingRange& game) { return healthAfterShots(game, 1, 100); }},
        {2, 600, 900, [](ShootingRange& game) { return healthAfterShots(game, 100, 9) * 10 / 9; }},
        {3, 40, 40, [](ShootingRange& game) { return regained(game, battle->skills.vorlrage); }},
        {4, 200, 200, [](ShootingRange& game) { return regained(game, battle->health.vorlhp); }},
        {5, 80, 80, [&](ShootingRange& game) { return damageToAHouse(game, claw); }},
        {6, 20, 20, [&](ShootingRange& game) { return damageToAHouse(game, zap); }},
        {8, 30, 30, [](ShootingRange&) { return battle->skills.vorlragetemp; }},
        {9, 200, 200,
         [&](ShootingRange& game) {
             battle->health.vorlhp = 1;
             damageToAHouse(game, claw);
             return battle->health.vorlhp;
         }},
    };
    for (const auto& row : cases) {
        const auto with = [&](const std::string& bought) {
            ShootingRange game{0, bought};
            return row.measure(game);
        };
        const float gain = with(mutation(row.number, 4)) - with("");
        EXPECT_GE(gain, row.least) << "mutation " << row.number;
        EXPECT_LE(gain, row.most) << "mutation " << row.number;
    }
}

TEST(Skills, TheRageShieldTurnsShotsAwayUntilItBreaks) {
    ShootingRange game{0, "set vorllevel[0] 40\nset vorlskilllvl[0][3] 0"};
    battle->skills.vorlrage = battle->skills.vorlragetemp;
    battle->skills.btnskilllist[3]->show();
    battle->skills.preuseskill(3);
    EXPECT_EQ(healthAfterShots(game, 3, 100), 1000);
    while (battle::ragezillarig::worn().mcrageshield->active()) battle::room<battle::Ragezilla>().wearOutShield();
    EXPECT_EQ(healthAfterShots(game, 3, 100), 700);
}

}  // namespace
