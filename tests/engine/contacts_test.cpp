#include "engine/world/standstill.h"
#include "tests/support/stage.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

const char* const shapes = R"(
shot: {layer: attack, collider: {box: [1, 1]}, body: {gravity: 0}, probe: {}}
house: {layer: building, collider: {box: [1, 1]}, probe: {}}
tower: {like: house, collider: {box: [6, 9]}}
wedge: {layer: building, collider: {polygon: [[0, 0], [4, 0], [0, 4]]}, probe: {}}
lane: {layer: lane1, collider: {box: [40, 0.2], offset: [0, -0.1], floor: true}}
otherlane: {like: lane, layer: lane2}
rubble: {layer: 8, collider: {box: [0.4, 0.2]}, body: {tumbles: true}, probe: {}}
)";

class Contact : public testing::Test {
protected:
    void meet() {
        stage.step();
        stage.notes();
    }

    Stage stage{shapes};
};

TEST_F(Contact, OffAndOnInOneCallGivesLeftAndEnteredToBoth) {
    Object& shot = stage.spawn("shot");
    stage.spawn("house");
    meet();
    const std::function<void(bool)> switches[] = {
        [&](bool on) { shot.collider().setEnabled(on); }, [&](bool on) { shot.collider().setTrigger(on); },
        [&](bool on) { shot.body().setSimulated(on); }, [&](bool on) { shot.setActive(on); }};
    for (const auto& turn : switches) {
        turn(false);
        turn(true);
        stage.notes();
        stage.step(3);
        EXPECT_EQ(stage.notes(), "shot left house, house left shot, shot entered house, house entered shot");
    }
}

TEST_F(Contact, BothAreToldThoughTheFirstDestroysItself) {
    Object& shot = stage.spawn("shot", {5, 0});
    stage.spawn("house");
    meet();
    shot.get<probe>().onEntered = [&](Object&) { shot.destroy(); };
    shot.setX(0);
    stage.step(2);
    EXPECT_EQ(stage.notes(), "shot entered house, house entered shot, house left shot");
}

TEST_F(Contact, APairIsDroppedWhenAnEarlierCallSwitchedOff) {
    Object& shot = stage.spawn("shot", {15, 0});
    stage.spawn("house");
    stage.spawn("tower");
    meet();
    shot.get<probe>().onEntered = [&](Object&) { shot.collider().setEnabled(false); };
    shot.setX(0);
    stage.step(2);
    EXPECT_EQ(stage.notes(), "shot entered house, house entered shot, shot left house, house left shot");
}

TEST_F(Contact, AMirrorTurnsAPolygonRound) {
    struct Case {
        float mirror;
        Vec3 at;
        int touching;
    };
    Object &wedge = stage.spawn("wedge"), &shot = stage.spawn("shot");
    for (const Case& c : {Case{1, {1, 1}, 1}, Case{1, {3, 3}, 0}, Case{1, {-1, 1}, 0}, Case{-1, {-1, 1}, 1},
                          Case{-1, {-3, 3}, 0}, Case{-1, {-2.2f, 2.2f}, 1}, Case{-1, {1, 1}, 0}}) {
        wedge.setScaleX(c.mirror);
        shot.setPosition(c.at);
        stage.step();
        EXPECT_EQ(shot.get<probe>().touching, c.touching) << c.mirror << " at " << c.at.x << ", " << c.at.y;
    }
}

// Meddles with a crowd, between frames and from inside contact calls.
struct Meddler {
    Stage& stage;
    List<Obj> crowd;
    bool busy = true;

    static Vec3 anywhere() { return {Random::real(-4, 4), Random::real(-3, 3)}; }

    void add() {
        Object& object =
            stage.spawn(Random::pick(List<std::string>{"shot", "shot", "house", "wedge", "tower"}), anywhere());
        object.get<probe>().onEntered = object.get<probe>().onLeft = [this](Object&) {
            if (Random::below(12) == 0) meddle();
        };
        crowd.add(object);
    }

    void meddle() {
        if (!busy) return;
        std::erase(crowd, Obj());
        if (crowd.size() < 24) return add();
        Object &one = *Random::pick(crowd), &other = *Random::pick(crowd);
        switch (Random::below(7)) {
            case 0: return one.destroy();
            case 1: return one.setActive(Random::below(4) > 0);
            case 2: return one.collider().setEnabled(Random::below(4) > 0);
            case 3: return one.collider().setTrigger(Random::below(4) > 0);
            case 4: return one.setParent(&other == &one || other.isInside(one) ? nullptr : &other);
            default: return one.setPosition(anywhere());
        }
    }
};

TEST_F(Contact, EnteredAndLeftBalanceWhateverIsDone) {
    probe::noting = false;
    Meddler meddler{stage, {}};
    const auto hits = [](const Obj& o) {
        return o && o->active() && o->collider().enabled() && o->collider().trigger();
    };
    int contacts = 0;
    for (int round = 0; round < 100; ++round) {
        meddler.busy = true;
        for (int frame = 0; frame < 100; ++frame) {
            meddler.meddle();
            stage.step();
        }
        meddler.busy = false;
        stage.step();
        for (const Obj& one : meddler.crowd) {
            if (!one) continue;
            const auto overlapping = std::ranges::count_if(meddler.crowd, [&](const Obj& other) {
                return hits(one) && hits(other) && one->layer != other->layer &&
                       one->collider().overlaps(other->collider());
            });
            ASSERT_EQ(one->get<probe>().touching, overlapping) << "round " << round;
            contacts += one->get<probe>().touching;
        }
    }
    EXPECT_GT(contacts, 1000);
    EXPECT_EQ(World::faults(), 0);
}

TEST_F(Contact, ABodyComesToRestOnItsOwnLaneAndNoticesIt) {
    stage.spawn("otherlane", {0, 1});
    stage.spawn("lane", {0, -1});
    for (const Vec2 thrown : {Vec2{0, 0}, Vec2{3, 4}, Vec2{-2, -25}, Vec2{0.7f, 1}}) {
        Object& rubble = stage.spawn("rubble", {0, 3});
        rubble.body().velocity = thrown;
        stage.step(400);
        const Vec3 place = rubble.position();
        stage.step(10);
        EXPECT_TRUE(rubble.body().resting() && rubble.position() == place);
        EXPECT_NEAR(rubble.collider().bounds().bottom, -1, 0.05) << thrown.x;
        EXPECT_EQ(rubble.get<probe>().touching, 1) << thrown.x;
    }
}

TEST_F(Contact, BehindAPanelBodiesAndNewContactsWait) {
    Object& rubble = stage.spawn("rubble");
    Object& panel = Object::create("panel");
    Standstill::behind(panel);
    stage.spawn("shot");
    Object& house = stage.spawn("house");
    stage.step(20);
    EXPECT_EQ(rubble.y(), 0);
    EXPECT_EQ(house.get<probe>().touching, 0);
    panel.hide();
    stage.step(100);
    EXPECT_EQ(house.get<probe>().touching, 1);
    EXPECT_NEAR(rubble.y(), -9.81 / 2, 0.06);
}

}  // namespace
}  // namespace tests
