#include "game/battle/vorl/targets.h"

#include <gtest/gtest.h>

#include "tests/battle/gridwalk.h"
#include "tests/battle/shootingrange.h"

namespace {

using namespace battle;
using tests::ShootingRange;

Targets& targets() { return battle::battle->targets; }

TEST(Targets, WhoMayAimAtWhat) {
    ShootingRange range;
    const Obj car = range.building("car", 3).object, drone = range.building("drone", 4).object;
    const Obj human = range.soldier(range.ahead(5)).object;
    range.building("small", 5).object.setX(battle::battle->view.mcfogofwar->x());
    range.building("small", 6).invulnerable = true;
    range.building("small", 6).hp = 0;

    EXPECT_EQ(targets().mintatargetfireball(""), List<Obj>{car});
    EXPECT_EQ(targets().mintatargetfireball("elf"), (List<Obj>{car, drone}));
    EXPECT_EQ(targets().mintatargetfireball("void"), List<Obj>{});
    EXPECT_EQ(targets().mintatargeticeshard(""), (List<Obj>{car, human}));
    EXPECT_EQ(targets().mintatargeticeshard("frostnova"), List<Obj>{human});
    const Obj house = range.building("small", 4).object;
    EXPECT_EQ(targets().mintatargeticeshard("frostnova"), List<Obj>{house});
}

TEST(Targets, PeopleInABox) {
    ShootingRange range;
    const Obj atTheEdge = range.soldier({View::left(), range.ahead(0).y}).object;
    humanscript& rider = range.soldier(range.ahead(4));
    rider.tipe = "knightram";
    range.soldier(range.ahead(5)).behavior = "sleep";

    EXPECT_EQ(targets().mintatargetsucky(""), (List<Obj>{atTheEdge, rider.object}));
    EXPECT_FALSE(targets().mintatargeticeshard("").contains(atTheEdge));
    EXPECT_EQ(targets().mintatargetsucky("snapper plant"), List<Obj>{atTheEdge});
    EXPECT_EQ(targets().mintatargetsucky("ruby"), List<Obj>{});
    EXPECT_EQ(targets().mintatargetsucky("", 99), List<Obj>{});
}

TEST(Targets, TheClosestThreatIsRoundedBeforeItsSignIsDropped) {
    ShootingRange range;
    const Object& asker = Object::create("asker", range.ahead(-2.5f));
    const Object* vorl = battle::battle->mcvorl.get();
    EXPECT_EQ(&targets().mintaclosestthreat(asker), vorl);

    Object& ally = Object::create("ally", range.ahead(-5));
    battle::battle->crowd.summonlist.add(ally);
    EXPECT_EQ(&targets().mintaclosestthreat(asker), vorl);
    ally.moveBy(2, 0);
    EXPECT_EQ(&targets().mintaclosestthreat(asker), &ally);
}

TEST(Targets, AnIdleSearchLooksFarAlongTheStreetButNotUp) {
    ShootingRange range;
    const Obj far = range.soldier(range.ahead(-90)).object;
    range.soldier(range.ahead(1, 4));
    EXPECT_EQ(targets().caritargetsekitar(false, 3, range.ahead(0), false, false, ""), far);
    EXPECT_FALSE(targets().caritargetsekitar(true, 3, range.ahead(0), false, false, ""));
    EXPECT_NE(targets().caritargetsekitar(false, 3, range.ahead(0), false, false, "wasp"), far);
}

TEST(Targets, TheSaucerLeavesItsPreyListed) {
    ShootingRange range;
    range.soldier(range.ahead(5));
    range.soldier(range.ahead(1));
    Object& grabber = spawn(Template::named("mcufo"), range.ahead(4));
    const List<Obj>& people = battle::battle->crowd.humanlist;

    targets().snappergosteal(grabber, "kidnapufo", 5);
    EXPECT_EQ(people.size(), 2);
}

TEST(Targets, AZapFindsWhatAWalkOverItsGridFinds) {
    ShootingRange range;
    for (const float x : {-1.f, 2.f, 3.3f, 6.f, 14.f}) range.building("small", x);
    range.building("street", 5).object.sprite().size = {6, 4};  // may slip between the lines
    int found = 0;
    for (int i = 0; i < 10000; ++i) {
        const Vec3 centre = range.ahead(0) + Vec3{Random::real(-6, 14), Random::real(-4, 6)};
        const float reach = Random::real(0, 3);
        const List<Obj> walked = tests::zapByGridWalk(centre, reach);
        ASSERT_EQ(targets().mintatargetzap(centre, reach), walked)
            << centre.x << ", " << centre.y << " within " << reach;
        found += walked.size();
    }
    EXPECT_GT(found, 3000);
}

}  // namespace
