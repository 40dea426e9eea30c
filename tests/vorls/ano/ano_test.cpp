#include "game/battle/vorl/ano/ano.h"

#include "game/battle/loop/health.h"
#include "game/battle/units/crowd.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/support/yard.h"
#include "tests/vorls/purchases.h"

#include <gtest/gtest.h>

namespace tests::ano {
namespace {

using battle::Ano;
using battle::battle;
using battle::theVorl;
constexpr auto skill = skillOf<battle::Vorl::ano>;

struct Court : Yard {
    Court() : Yard(0, battle::Vorl::ano, skill(0, 0) + skill(1, 0) + skill(2, 0) + skill(3, 0) + skill(4, 0)) {}
    battle::buildingscript& house(float ahead) {
        auto& built = building(0, ahead);
        built.object.setX(battle->mcvorl->x() + ahead);
        built.hp = built.hptemp = 100000;
        return built;
    }
    void cast(int slot) {
        battle->skills.vorlrage = battle->skills.vorlragetemp = 1000;  // a new vorl cannot afford diamond
        play("key Alpha" + numText(slot + 1));
    }
    int nextBlow(const battle::buildingscript& target) {
        const int before = target.hp;
        until([&] { return target.hp < before; }, 3);
        return before - target.hp;
    }
};

TEST(Ano, ShootsAtAClickAndSlashesByHerself) {
    Court game;
    auto& far = game.house(5);
    game.clickAt(far.object.position() + Vec3{0, 0.7f});
    EXPECT_EQ(game.nextBlow(far), 30);
    EXPECT_EQ(game.nextBlow(game.house(2)), 40);
}

TEST(Ano, TheFrenzyLastsUntilHerEssenceIsGone) {
    Court game;
    game.play("set vorlrage 20\npress 900 300 right\nrelease\nrun 1.5");
    EXPECT_TRUE(Ano::frenzied());
    game.run(3);
    EXPECT_FALSE(Ano::frenzied());
}

TEST(Ano, TheQueenLandsFiveTimesAndSitsAgain) {
    Court game;
    auto& target = game.house(6);
    game.cast(Ano::topazSlot);
    ASSERT_TRUE(game.until(Ano::leaping, 1));
    ASSERT_TRUE(game.until([] { return !Ano::leaping(); }, 5));
    EXPECT_GE(target.hptemp - target.hp, 500);
    game.run(0.5f);
    EXPECT_NEAR(theVorl().mcqueen->x(), theVorl().mcqueenplacement->x(), 0.05);
}

TEST(Ano, CompanionsComeWhenCalledAndGoAtHerDeath) {
    Court game;
    auto& target = game.house(3.2f);
    game.cast(Ano::diamondSlot);
    game.run(0.8f);
    EXPECT_GT(battle->holds.batduration, 4);
    EXPECT_FALSE(Object::findAll("fxashmissile(copy)").empty());
    game.run(2);
    EXPECT_GE(target.hptemp - target.hp, 100);
    game.afterFrame = nullptr;
    game.play("set vorlhp 100");
    game.cast(Ano::sapphireSlot);
    game.cast(Ano::rubySlot);
    game.run(0.8f);
    EXPECT_GE(battle->health.vorlhp, 200);
    EXPECT_GT(battle->holds.rubystealamount, 4);
    game.cast(Ano::topazSlot);
    ASSERT_TRUE(game.until(Ano::leaping, 1));
    battle->health.kurangihpvorl(-100000);
    game.run(0.5f);
    EXPECT_FALSE(Ano::leaping());
    EXPECT_EQ(battle->holds.batduration, -1);
}

TEST(Ano, OneWarriorRisesAndHurtsAHouse) {
    Court game;
    auto& target = game.house(5);
    game.run(6.5f);
    EXPECT_EQ(battle->crowd.summonlist.size(), 0);
    game.run(9);
    EXPECT_EQ(battle->crowd.summonlist.size(), 1);
    EXPECT_LT(target.hp, target.hptemp);
}

TEST(Ano, LadybugsStingAndLeave) {
    Court game;
    auto& target = game.house(5);
    game.cast(Ano::emeraldSlot);
    game.run(6);
    EXPECT_LT(target.hp, target.hptemp);
    EXPECT_EQ(Object::findAll("mcladybug(copy)").size(), 2);
    game.run(7);
    EXPECT_EQ(Object::findAll("mcladybug(copy)").size(), 0);
}

}  // namespace
}  // namespace tests::ano
