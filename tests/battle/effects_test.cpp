#include "game/battle/effects/effects.h"

#include <gtest/gtest.h>

#include <set>

#include "game/battle/effects/amount.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/pause.h"
#include "game/state/splashscript.h"
#include "tests/battle/shootingrange.h"

namespace {

using namespace battle;
using tests::ShootingRange;

Effects& effects() { return battle::battle->effects; }

TEST(Effects, ARangeIsDrawnInStepsOfItsLastDigit) {
    Random::seed(7);
    for (const auto& [text, values] :
         {std::pair{"0.20..0.39", 20}, {"0.200..0.399", 200}, {"+-1..3", 6}, {"2..4/q", 3}}) {
        std::set<float> seen;
        for (int i = 0; i < 5000; ++i) seen.insert(Amount(text).draw(4));
        EXPECT_EQ(static_cast<int>(seen.size()), values) << text;
    }
}

TEST(Effects, CountsFollowTheQuality) {
    struct Row {
        const char* copy;
        void (*make)(Object& house);
        int lowest, highest;
    };
    const Row rows[] = {
        {"fxsmalldebris", [](Object& house) { effects().createsmalldebris(house, "street"); }, 1, 3},
        {"fxsmalldebris", [](Object& house) { effects().createsmalldebris(house, "small"); }, 2, 8},
        {"fxfireballash", [](Object& house) { effects().createclawash(house.position(), "zrexfire"); }, 2, 6},
        {"fxfireballash", [](Object& house) { effects().createlazerdissipates(house.position()); }, 8, 2},
        {"fxblackcoatdrop", [](Object& house) { effects().createblackcoardrop(house.position(), 3); }, 2, 1},
    };
    ShootingRange range;
    Object& house = range.building().object;
    for (const Row& row : rows)
        for (const int setting : {0, 2}) {
            state::splashscript::settings.vorlresolutionquality = setting;
            const int before = range.copiesOf(row.copy);
            row.make(house);
            EXPECT_EQ(range.copiesOf(row.copy) - before, setting == 0 ? row.lowest : row.highest)
                << row.copy << " at " << setting;
        }
}

TEST(Effects, ACarsExplosionHurtsItsNeighbourOnce) {
    ShootingRange range;
    buildingscript& house = range.building();
    effects().createcarexplosion(house.object.position(), -1);
    range.run(1);
    EXPECT_EQ(house.hp, 900);
}

TEST(Effects, BlastsHurtMoreInLaterStages) {
    ShootingRange range(3);
    effects().createcarexplosion(range.ahead(5, 3), -1);
    effects().createfireballexplosion(range.ahead(5, 3), -1);
    effects().buildingdynamiteexplosionnow(range.ahead(5, 3));
    EXPECT_EQ(Object::find("fxexplosionsmull(copy)")->get<hitcolliderscript>().damage, 400);
    EXPECT_EQ(Object::find("fxfireballexplosion(copy)")->get<hitcolliderscript>().damage, 400);
    EXPECT_EQ(Object::find("collideromegadynamitefix(copy)")->get<bulletscript>().damage, 1000);
}

TEST(Effects, AGasStationThrowsSixFireballsThatBurstOnTheStreet) {
    ShootingRange range;
    Object& station = range.building("small", 5, 100000).object;
    station.setName("mcgasstation");
    effects().createbuildingfireball(station);
    EXPECT_EQ(range.copiesOf("fxbuildingfireball"), 6);
    EXPECT_TRUE(range.until([&] { return range.copiesOf("fxfireballexplosion") > 0; }, 2));
    EXPECT_TRUE(range.until([&] { return range.copiesOf("fxbuildingfireball") == 0; }, 2));
}

TEST(Effects, EveryRowPlaysAndLeavesNothingBehind) {
    // These are ended by the house that they burn on, or by what their spawner sets in motion.
    const std::set<std::string> tended{"createfire", "makebuildingpaper", "createbuildingfireball", "createufostomp",
                                       "createbossdeadwave"};
    ShootingRange range;
    const uint64_t oldest = Object::create("marker").birth();
    for (const auto& [name, row] : Content::table("effects").entries())
        for (int i = 0; i < 10 && !tended.contains(name); ++i)
            Effect::named(name).play(range.ahead(6, 2), {.target = range.ahead(5, 2)});
    range.run(12);

    for (const Object* root : World::roots())
        EXPECT_FALSE(root->birth() > oldest && !root->nameHas("fxgodvillainlight")) << root->name();
    EXPECT_EQ(World::faults(), 0) << World::lastFault();
}

TEST(Movers, ADriftWaitsItsDelayAndKeepsThePause) {
    ShootingRange range;
    const Ref<missilescript> mote = Object::create("mote", range.ahead(3, 2)).add<missilescript>();
    const float x = mote->object.x();
    mote->delay = 0.045f;
    mote->drift(0.01f, 0, 0.195f);
    range.step(5);
    battle::battle->pause.showoptions();
    range.run(1);
    EXPECT_EQ(mote->object.x(), x);
    battle::battle->pause.closeoptions();
    range.step(19);
    EXPECT_NEAR(mote->object.x(), x + 0.19f, 1e-4f);
    range.step();
    EXPECT_FALSE(mote);
}

TEST(Movers, OutsideABattleADriftKnowsNoEdges) {
    tests::Player player;
    player.play("scene \"main menu\"");
    const Ref<missilescript> spark = Object::create("spark", {50, 0}).add<missilescript>();
    spark->drift(0, 0.1f, 0.195f);
    player.step(10);
    EXPECT_NEAR(spark->object.y(), 1, 1e-4f);
    player.step(10);
    EXPECT_FALSE(spark);
}

}  // namespace
