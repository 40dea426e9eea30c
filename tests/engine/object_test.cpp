#include "tests/support/stage.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

const char* const family = R"(
family:
  parts:
    a: {probe: {}, parts: {b: {probe: {}}}}
    asleep: {probe: {}, active: false}
    c: {probe: {}}
thing:
  name: mcthing
  layer: attack
  collider: {box: [1, 1]}
  label: {text: new}
  probe: {strength: 5}
  parts: {mcarm: {at: [1, 0], parts: {mcfriend: {}}}}
  states: {1: {tracks: {x: 3}}}
)";

TEST(Objects, AllAwakeBeforeAnyStartsAndSleepersStartWhenWoken) {
    Stage stage(family);
    stage.openAsScene("family");
    EXPECT_EQ(stage.notes(), "a awake, a enabled, b awake, b enabled, asleep awake, c awake, c enabled");
    Object::find("a")->get<probe>().onStart = [&] { stage.actor("late"); };
    stage.step();
    EXPECT_EQ(stage.notes(), "a start, late awake, late enabled, b start, c start, late start");

    EXPECT_FALSE(Object::find("asleep"));
    for (Object* root : World::roots()) {
        if (root->name() == "c") root->hide();
        root->show();
    }
    stage.step();
    EXPECT_EQ(stage.notes(), "asleep enabled, c enabled, asleep start");
}

TEST(Objects, OnlyTheRootOfACopyHasASuffix) {
    Stage stage(family);
    Object& thing = stage.spawn("thing");
    EXPECT_FALSE(Object::find("mcthing"));
    EXPECT_TRUE(thing.nameHas("mcthing") && thing.isCopyOf(Template{"thing"}));
    EXPECT_EQ(Object::find("mcfriend"), thing.get<probe>().mcfriend);
    thing.setName("fxclaw2");
    EXPECT_TRUE(thing.nameHas("fxclaw") && !thing.nameHas("mcthing"));
    EXPECT_EQ(Object::find("fxclaw2").get(), &thing);
}

TEST(Objects, TheDestroyedReadAsGoneAtOnceButStayReadable) {
    Stage stage(family);
    Object& thing = stage.spawn("thing", {2, 0});
    const Obj arm = thing.part("mcarm");
    const Ref<probe> script = thing.get<probe>();
    thing.destroy();
    thing.destroy();
    EXPECT_FALSE(arm || script || Object::find("mcarm"));
    EXPECT_EQ(thing.x(), 2);
    EXPECT_THROW(arm->x(), Missing);
}

TEST(Objects, ACopyFromThePoolIsAsNew) {
    Stage stage(family);
    const int before = World::liveObjects();
    const Obj old = stage.spawn("thing");
    stage.step();
    const uint64_t asNew = World::checksum();
    List<Obj> all{old};
    while (World::liveObjects() < before + 5000) all.add(stage.spawn("thing"));  // the checked build lets some rest
    for (const Obj& used : all) {
        used->setName("other");
        used->setScale({-2, 3});
        used->setRotation(40);
        used->setState(1);
        used->setOrder(7);
        used->setText("old");
        used->opacity = 0.2f;
        used->collider().setEnabled(false);
        used->get<probe>().strength = 0;
        Object::create("extra").setParent(*used);
    }
    stage.step(2);
    for (const Obj& used : all) {
        used->hide();
        used->destroy();
    }
    stage.step();
    EXPECT_EQ(World::liveObjects(), before);

    Object& fresh = stage.spawn("thing");
    stage.step();
    EXPECT_FALSE(old);
    EXPECT_EQ(World::checksum(), asNew);
    EXPECT_EQ(fresh.label().text(), "new");
    EXPECT_EQ(fresh.get<probe>().strength, 5);
    EXPECT_TRUE(fresh.collider().enabled());
    for (const Obj& object : {Obj(fresh), fresh.part("mcarm"), fresh.part("mcfriend"), Obj(Object::create("plain"))})
        EXPECT_TRUE(object->opacity == 1 && object->order() == 0 && object->rotation() == 0 &&
                    object->scale() == Vec2(1, 1));
}

#ifdef __SANITIZE_ADDRESS__
TEST(Objects, TheCheckedBuildSeesAStaleReference) {
    Stage stage;
    Object& stale = Object::create("passing");
    const Obj kept = stale;
    const Routine routine = stale.add<probe>().every(1, [] {});
    stale.destroy();
    stage.step();
    for (int i = 0; i < 100; ++i) Object::create("newcomer");
    EXPECT_FALSE(kept || routine.running());
    EXPECT_DEATH(stale.setName("revenant"), "use-after-poison");
    EXPECT_DEATH(std::printf("%d", stale.alive()), "use-after-poison");
}
#endif

TEST(Objects, ANewParentMovesNothingInTheWorld) {
    Stage stage;
    for (const Vec2 scale : {Vec2{1, 1}, Vec2{3, 0.5f}, Vec2{-2, 1}, Vec2{-1, -4}}) {
        Object& parent = Object::create("parent", {1, 2, 3});
        parent.setScale(scale);
        parent.setRotation(30);
        Object &beam = Object::create("beam", {-2, 1, -1}), &tip = Object::create("tip");
        tip.setParent(beam);
        tip.setLocalPosition({1, 0.5f});
        beam.setScale({5, 1});
        beam.setRotation(-70);
        const Vec3 before = tip.position();
        for (Object* newParent : {&parent, static_cast<Object*>(nullptr)}) {
            beam.setParent(newParent);
            EXPECT_NEAR((tip.position() - before).xy().length(), 0, 1e-4);
            EXPECT_NEAR(tip.z(), before.z, 1e-4);
            EXPECT_NEAR(beam.rotation(), -70, 1e-3);
        }
    }
}

TEST(Objects, ASceneChangesAtTheEndOfTheFrameAndSparesTheMarked) {
    Stage stage;
    const Obj passing = Object::create("passing"), lasting = Object::create("lasting");
    lasting->outliveScenes();
    bool thereAfterTheCall = false;
    stage.actor().after(0, [&] {
        Scenes::load("splash");
        Scenes::load("examples");
        Scenes::load("nowhere");
        thereAfterTheCall = static_cast<bool>(passing);
    });
    stage.step();
    EXPECT_TRUE(thereAfterTheCall);
    EXPECT_EQ(Scenes::current(), "examples");
    EXPECT_TRUE(lasting && !passing);
}

}  // namespace
}  // namespace tests
