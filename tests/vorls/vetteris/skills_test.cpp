// Vetteris's five skills, and what is left when they are cut short.
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/tutorial.h"
#include "game/battle/vorl/holds.h"
#include "tests/vorls/everyvorl.h"
#include "tests/vorls/vetteris/range.h"

#include <gtest/gtest.h>

namespace tests::vetteris {
namespace {

const std::string grown = "set vorllevel[3] 40\n";

const Invariant coatInBounds{battle::Vorl::vetteris, "coat stays within its bounds",
                             [] { return Range::coat() >= 0 && Range::coat() <= battle->skills.vorlragetemp; }};
const Invariant magazines{
    battle::Vorl::vetteris, "no magazine holds less than nothing", [] {
        const auto& rig = Range::rig();
        return std::min({Range::ammo(rig.mcturret), Range::ammo(rig.mccannon), Range::ammo(rig.mctopcannon)}) >= 0;
    }};

TEST(VetterisSkills, OverloadCatchesShotsAndHealsWhenItFliesHome) {
    for (const auto& [level, healed] : {std::pair{0, 2 * 2}, {3, 810 + 2 * 6}, {9, 2430 + 2 * 14}}) {
        Range game{grown + skill(Vetteris::overloadSlot, level)};
        const auto counted = game.quest(55);
        game.health() = 100;
        game.cast(Vetteris::overloadSlot);
        game.run(1);
        EXPECT_EQ(game.shootAtIt(50) + game.shootAtIt(50), 0);
        game.run(5.1f);
        EXPECT_EQ(game.health(), 100);
        game.run(1);
        EXPECT_EQ(game.health(), 100 + healed);
        EXPECT_EQ(counted(), healed);
        game.health() = 2000;
        EXPECT_EQ(game.copiesOf("fxvetterisoverload"), 0);
        EXPECT_EQ(game.shootAtIt(999), level == 9 ? 0 : 999) << "only the top level leaves a dome";
        EXPECT_EQ(game.shootAtIt(1), level == 9 ? 0 : 1);
        EXPECT_EQ(game.shootAtIt(10), 10);
    }
}

TEST(VetterisSkills, OverloadEndsUnderSteadyFire) {
    Range game{grown + skill(Vetteris::overloadSlot, 0)};
    const auto absorbed = game.quest(50);
    game.cast(Vetteris::overloadSlot);
    for (int shots = 0; shots < 160; ++shots, game.step(5)) {
        auto& bullet = spawn(Template::named("mcbullet1"), game.ahead(4, 0.9f)).get<battle::bulletscript>();
        bullet.damage = 10;
        bullet.spdx = -0.1f;
    }
    EXPECT_EQ(game.copiesOf("fxvetterisoverload"), 0);
    EXPECT_NEAR(absorbed(), 1370, 40);
}

TEST(VetterisSkills, UnderMadHiveAllGunsFireForNothing) {
    for (const auto& [level, seconds] : {std::pair{0, 4}, {9, 13}}) {
        Range game{threeGuns + skill(Vetteris::hiveSlot, level)};
        const auto& rig = game.rig();
        const auto counted = game.quest(56);
        game.house(3);
        game.until([&] { return game.ammo(rig.mcturret) == 0; }, 9);
        game.cast(Vetteris::hiveSlot);
        game.swap();
        game.run(seconds - 0.3f);
        EXPECT_EQ(game.tortoise().vetterisweaponmode, Vetteris::turretMode);
        EXPECT_EQ(game.ammo(rig.mcturret) + game.ammo(rig.mccannon) + game.ammo(rig.mctopcannon), 75 + 75 + 60);
        EXPECT_EQ(game.loops(), (List<std::string>{"soundbgmtopcannonlazer", "soundbgmcannonlazer"}));
        EXPECT_GT(game.copiesOf("fxturretbullet") + game.copiesOf("fxturretpop"), 0);
        EXPECT_EQ(game.copiesOf("fxcannonpellet") > 0, level == 9);
        EXPECT_EQ(game.copiesOf("fxcannonpelletburst") > 0, level == 9);
        game.run(1.5f);
        EXPECT_TRUE(game.loops().empty());
        EXPECT_LT(game.ammo(rig.mcturret), 75);
        EXPECT_EQ(game.copiesOf("fxcannonpellet"), 0);
        EXPECT_EQ(counted(), seconds);
    }
}

TEST(VetterisSkills, MadHiveDoublesTheBurnersReachAndItsBombsHurt) {
    for (const auto& [prepare, wall] :
         {std::pair{mutation(Vetteris::backBurner, 0) + skill(Vetteris::hiveSlot, 0), 4.5f},
          {skill(Vetteris::hiveSlot, 9), 3}}) {
        Range game{noTurret + prepare};
        const auto& house = game.house(wall);
        EXPECT_TRUE(game.wounds(house, 1).empty());
        game.cast(Vetteris::hiveSlot);
        const List<int> wounds = game.wounds(house, 2);
        ASSERT_FALSE(wounds.empty());
        EXPECT_EQ(std::ranges::min(wounds), wall == 3 ? 50 : 1);
    }
}

TEST(VetterisSkills, MadHivesBombsOnPeopleCountAsFlamingDebris) {
    Range game{noTurret + skill(Vetteris::hiveSlot, 9)};
    const auto counted = game.quest(3);
    for (const float x : {1.5f, 2.f, 2.5f, 3.f, 3.5f}) game.soldier(x);
    game.cast(Vetteris::hiveSlot);
    game.run(8);
    EXPECT_GT(counted(), 0);
}

TEST(VetterisSkills, ShotsPassThroughTheInvisible) {
    for (const auto& [level, seconds] : {std::pair{0, 5}, {9, 14}}) {
        Range game{skill(Vetteris::invisibleSlot, level)};
        const auto counted = game.quest(49);
        game.health() = 100;
        game.cast(Vetteris::invisibleSlot);
        game.run(seconds - 0.6f);
        EXPECT_LE(game.shootAtIt(50), 0);
        game.run(0.3f);
        EXPECT_NEAR(game.health(), level == 9 ? 100 + 140 * 5 : 100, 5);
        EXPECT_EQ(game.shootAtIt(50), 50);
        EXPECT_EQ(counted(), seconds);
    }
}

TEST(VetterisSkills, TheOrbitalLaserSweepsFourTurnsAndOutlivesATowersShield) {
    constexpr int tower = 4;
    for (const auto& [level, damage, beams] : {std::tuple{0, 55, 4}, {9, 100, 8}}) {
        Range game{grown + noTurret + skill(Vetteris::orbitalSlot, level)};
        const auto used = game.quest(52);
        const auto& house = game.house(4.5f);
        game.house(3, game.sturdy, tower);
        game.cast(Vetteris::orbitalSlot);
        const List<int> wounds = game.wounds(house, 4.2f);
        EXPECT_NEAR(wounds.size(), 4 * beams, beams / 4);
        EXPECT_EQ(wounds.back(), damage);
        EXPECT_EQ(game.copiesOf("fxorbicularlazer"), 0);
        EXPECT_TRUE(game.loops().empty());
        EXPECT_EQ(used(), 1);
    }
}

TEST(VetterisSkills, RifleShotsFlyThroughBeamsFlamesAndBullets) {
    Range game{grown + threeGuns + mutation(Vetteris::backBurner, 4) + skill(Vetteris::hiveSlot, 0) +
               skill(Vetteris::orbitalSlot, 0)};
    game.house(4.5f);
    game.cast(Vetteris::hiveSlot);
    game.cast(Vetteris::orbitalSlot);
    game.run(1);
    ASSERT_EQ(game.loops().size(), 4);
    EXPECT_EQ(game.shootAtIt(50), 50);
}

TEST(VetterisSkills, RocketsBurstOnAHouseAndStunAtTheTop) {
    const struct {
        int level, skin, rockets, damage;
    } cases[]{{0, 0, 3, 300}, {9, 0, 3, 750}, {0, Vetteris::fireworks, 5, 300}};
    for (const auto& row : cases) {
        Range game{noTurret + skin(row.skin) + skill(Vetteris::salvoSlot, row.level)};
        const auto used = game.quest(51);
        const auto& house = game.house(4);
        game.cast(Vetteris::salvoSlot);
        EXPECT_EQ(game.wounds(house, 2.5f), List<int>(row.rockets, row.damage));
        EXPECT_EQ(house.carbeha == "stun", row.level == 9);
        EXPECT_EQ(game.rig().mcheadcannon->part("mc1")->state(), 0);
        EXPECT_EQ(used(), 1);
    }
}

TEST(VetterisSkills, EcoModeMakesThemCheaper) {
    Range game{mutation(Vetteris::ecoMode, 4) + skill(Vetteris::overloadSlot, 0)};
    const auto used = game.quest(48);
    game.cast(Vetteris::overloadSlot);
    EXPECT_NEAR(game.coat(), 305 - 50, 2);
    EXPECT_EQ(used(), 1);
}

TEST(VetterisSkills, TheLegsFollowTheStreet) {
    enum { standing, striding, bracedStriding, braced };
    Range game{grown + noTurret + skill(Vetteris::salvoSlot, 0) + skill(Vetteris::orbitalSlot, 0)};
    const auto pose = [] { return battle::theVorl().mcparent->state(); };
    battle->march.cameramovespd = 0.01f;
    game.cast(Vetteris::salvoSlot);
    game.run(0.5f);
    EXPECT_EQ(pose(), bracedStriding);
    game.run(0.8f);
    EXPECT_EQ(pose(), striding);
    battle->march.cameramovespd = 0.015f;
    game.step(2);
    EXPECT_NEAR(battle::theVorl().mcparent->animator().speed, 1.5, 0.01) << "or the feet would slide";
    battle->march.cameramovespd = 0.01f;
    game.house(1.5f);
    game.cast(Vetteris::orbitalSlot);
    game.run(1);
    EXPECT_EQ(pose(), braced);
    game.run(3.2f);
    EXPECT_EQ(pose(), standing);
}

TEST(VetterisSkills, NothingIsLeftWhenAllAreCutShort) {
    const std::pair<const char*, void (*)()> ends[]{{"portal", [] { battle->tutorial.vorlgotimeportal(); }},
                                                    {"death", [] { battle->health.kurangihpvorl(-999999); }}};
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        Range game{"maxout 3"};
        const auto& house = game.house(4.5f);
        game.swap();
        for (int slot = 0; slot < 5; ++slot) game.cast(slot);
        game.run(0.3f);
        ASSERT_EQ(game.loops().size(), 3 + (game.copiesOf("fxflamethrowerbullet") > 0));
        end();
        game.run(0.7f);
        EXPECT_TRUE(game.wounds(house, 0.2f).empty());
        EXPECT_EQ(game.loops(), List<std::string>{});
        EXPECT_EQ(battle->holds.invisibleduration, -1);
        for (const char* thing : {"fxvetterisoverload", "fxorbicularlazer", "fxrocketsalvobullet", "fxcannonpellet"})
            EXPECT_EQ(game.copiesOf(thing), 0) << thing;
        EXPECT_FALSE(game.rig().mccannonlazer->active() || game.rig().mctopcannonlazermaderlist[0]->active());
    }
}

}  // namespace
}  // namespace tests::vetteris
