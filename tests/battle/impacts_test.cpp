#include <gtest/gtest.h>

#include "game/battle/loop/view.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/nullisar/nullisar.h"
#include "game/battle/vorl/played.h"
#include "tests/battle/shootingrange.h"

namespace {

using namespace battle;
using tests::ShootingRange;

TEST(Impacts, WhatEachKindDoesToADestructible) {
    struct Row {
        const char *kind, *name;
        bool laser;
        const char* tipe;
        bool tower;
        int lossAfterTwoTouches;
        bool stays;
        const char* effect;
    };
    const Row rows[] = {
        {"", "fxclaw", false, "small", true, 200, true, nullptr},
        {"fireball", "fxfireball", false, "street", false, 100, true, nullptr},
        {"fireball", "fxfireball", false, "car", false, 0, false, nullptr},
        {"turret", "shot", false, "street", false, 200, true, nullptr},
        {"turret", "shot", false, "drone", false, 100, false, "fxvetteristurretsparks"},
        {"icechunk", "shot", false, "drone", false, 100, true, nullptr},
        {"turret", "shot", false, "small", true, 0, false, "fxattackblocked"},
        {"elfarrow", "shot", false, "small", true, 0, false, "fxarrowbroken"},
        {"burner", "shot", false, "small", false, 100, true, nullptr},
        {"acidblob", "shot", false, "small", false, 0, false, "fxacidblobsplash"},
        {"mongoliskstun", "shot", false, "street", false, 100, false, "fxzrexblobwater"},
        {"", "colliderhitlazer", true, "small", true, 0, false, "fxattackblocked"},
        {"cannonlazer", "beam", true, "small", true, 0, true, "fxattackblocked"},
        {"spacejaw", "shot", true, "small", true, 200, true, nullptr},
        {"towerfunnelshot", "mcboss2missilefunnel", false, "small", false, 0, true, nullptr},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(std::string(row.kind) + " " + row.name + " on " + row.tipe);
        ShootingRange range;
        buildingscript& building = range.building(row.tipe);
        if (row.tower) building.sizebangunan = 4;
        hitcolliderscript& attack = range.attack(row.kind, row.name);
        attack.isalazer = row.laser;
        for (int i = 0; i < 2 && attack.alive(); ++i) range.touch(attack, building.object);

        EXPECT_EQ(1000 - building.hp, row.lossAfterTwoTouches);
        EXPECT_EQ(attack.alive(), row.stays);
        EXPECT_TRUE(!row.effect || range.copiesOf(row.effect) > 0);
    }
}

TEST(Impacts, ABoomerangTurnsBackWhenItsBudgetIsSpent) {
    ShootingRange range;
    buildingscript& house = range.building("small", 4, 300);
    hitcolliderscript& boomerang = range.attack("boomerang");
    Doomterra::Boomerang& own = boomerang.own<Doomterra::Boomerang>();
    own.boomeranghp = 150;

    range.touch(boomerang, house.object);
    EXPECT_EQ(house.hp, 200);
    EXPECT_EQ(own.boomerangmovementphase, Doomterra::Boomerang::knockedBack);
    range.touch(boomerang, house.object);
    EXPECT_EQ(house.hp, 200);
    EXPECT_EQ(own.boomerangmovementphase, Doomterra::Boomerang::home);
    EXPECT_FALSE(boomerang.object.collider().trigger());
}

TEST(Impacts, ShotsBurstOnTheirOwnLane) {
    struct Row {
        const char *kind, *road;
        bool bursts;
    };
    ShootingRange range;
    for (const Row row : {Row{"buildingfireball", "mcroad2", true},
                          {"buildingfireball", "mcroad3", false},
                          {"dx02", "mcroad3", true},
                          {"dx02", "mcroad2", false},
                          {"dx02", "mcroad31", false},
                          {"hadoken", "mcroad3", false}}) {
        hitcolliderscript& shot = range.attack(row.kind);
        shot.dotoroad = 2;
        range.touch(shot, Object::create(row.road));
        EXPECT_EQ(shot.alive(), !row.bursts) << row.kind << " on " << row.road;
    }
    EXPECT_EQ(range.copiesOf("fxfireballexplosion"), 1);
}

TEST(Impacts, AWrecksFireballMendsNothingInItsFlight) {
    ShootingRange range;
    buildingscript& house = range.building("small");
    hitcolliderscript& ball = range.attack("buildingfireball");
    ball.gobuildingfireballtimer(-1);
    range.touch(ball, house.object);
    EXPECT_EQ(house.hp, 1000);
}

TEST(Impacts, ATongueHooksWhomItCanAndHurtsTheRest) {
    ShootingRange range{0, "", Vorl::nullisar};
    humanscript &rider = range.soldier(range.ahead(4)), &first = range.soldier(range.ahead(5)),
                &second = range.soldier(range.ahead(6));
    rider.tipe = "knightmounted1";
    rider.mc1 = rider.mcbody;
    hitcolliderscript& tongue = range.attack("nullisartongue");
    tongue.own<Nullisar::Tongue>().maxhumanhooked = 1;
    for (humanscript* unit : {&rider, &first, &second}) range.touch(tongue, unit->object);

    EXPECT_EQ(rider.hp, 900);
    EXPECT_EQ(first.hp, 1000);
    EXPECT_EQ(second.hp, 900);
    EXPECT_EQ(first.object.parent(), &tongue.object);
    EXPECT_EQ(room<Nullisar>().humanhookedlist, List<Obj>{first.object});
    EXPECT_FALSE(battle::battle->crowd.humanlist.contains(first.object));
}

TEST(Impacts, OnlySmallShotsEndAtAPerson) {
    ShootingRange range;
    for (const auto& [kind, stays] :
         {std::pair{"elfarrow", false}, {"turret", false}, {"fireball", true}, {"", true}}) {
        humanscript& unit = range.soldier(range.ahead(4));
        hitcolliderscript& attack = range.attack(kind);
        range.touch(attack, unit.object);
        EXPECT_EQ(unit.hp, 900) << kind;
        EXPECT_EQ(attack.alive(), stays) << kind;
    }
}

TEST(AttackFlight, AWaveWeakensToATenthAndEndsAtTheFog) {
    ShootingRange range;
    hitcolliderscript& standing = range.attack("");
    standing.godoomterrawave(30, 5, 0);
    const Ref<hitcolliderscript> running = range.attack("");
    running->gogroundstomptimer(30, 5, 1);

    range.step();
    EXPECT_NEAR(standing.damage, 29.7f, 1e-4f);
    range.run(2);
    EXPECT_EQ(standing.wholeDamage(), 3);
    EXPECT_FALSE(running);
}

TEST(AttackFlight, ATowerBombComesDownBesideTheVorlAndHurtsIt) {
    ShootingRange range;
    const double health = range.value("vorlhp");
    hitcolliderscript& bomb = range.attack("", "mcboss2missilefunnel");
    bomb.spdy = 0.1f;
    bomb.selama = 999;
    bomb.gotowerfunnelshoot(1);

    ASSERT_TRUE(range.until([&] { return range.copiesOf("fxomegadynamiteexplosion") == 1; }, 3));
    range.run(1);
    EXPECT_EQ(range.value("vorlhp"), health - 500);
}

TEST(AttackFlight, AGoldChestLandsOpensAndGoes) {
    ShootingRange range;
    const Ref<hitcolliderscript> chest = range.attack("", "fxgoldchest");
    chest->object.setY(View::top() + 2);
    chest->spdy = -0.2f;
    chest->gogoldchest(10);

    ASSERT_TRUE(range.until([&] { return range.copiesOf("fxgoldchestwave") == 2; }, 1));
    range.run(0.9f);
    EXPECT_EQ(chest->object.state(), 0);
    range.run(5);
    EXPECT_EQ(chest->object.state(), 1);
    range.run(0.2f);
    EXPECT_FALSE(chest);
}

TEST(AttackFlight, WhatLeavesTheScreenForGoodIsRemoved) {
    ShootingRange range;
    const Ref<hitcolliderscript> sinking = range.attack(""), seed = range.attack("");
    sinking->object.collider().setEnabled(false);
    sinking->spdy = -0.1f;
    sinking->gocasualmissile(1, "elfarrow");
    seed->goseed();
    seed->own<Doomterra::Seed>().seedphase = Doomterra::Seed::drifting;
    seed->object.setX(View::left() - 2.5f);

    range.run(0.3f);
    EXPECT_TRUE(sinking && seed);
    range.run(1);
    EXPECT_FALSE(sinking || seed);
}

}  // namespace
