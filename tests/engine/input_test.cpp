#include "tests/support/stage.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

const char* const buttons = R"(
button: {layer: button, collider: {box: [2, 1]}, probe: {}}
dim: {layer: dim, collider: {box: [20, 20]}, probe: {}}
)";

void pointAt(Vec3 world) { Input::reportPointer(Camera::toScreen(world)); }

TEST(Input, AClickBetweenTwoPicturesCountsOnceAtAnyPictureRate) {
    for (const int picturesASecond : {10, 60, 200}) {
        Stage stage(buttons);
        stage.spawn("button");
        pointAt({0, 0});
        stage.step();
        stage.notes();
        int frames = 0;
        for (int picture = 1; picture <= picturesASecond; ++picture) {
            if (picture == 3)
                for (const bool down : {true, false}) Input::reportKey("Mouse0", down);
            for (; frames < picture * 100 / picturesASecond; ++frames) stage.step();
        }
        EXPECT_EQ(stage.notes(), "button pressed, button released") << picturesASecond;
    }
}

TEST(Input, EachPressAndReleaseIsSeenInOneFrame) {
    Stage stage;
    for (const bool down : {true, false, true, false}) Input::reportKey("Space", down);
    std::string seen;
    for (int frame = 0; frame < 6; ++frame) {
        stage.step();
        seen += std::string(Input::pressed("Space") ? "P" : "") + (Input::held("Space") ? "H" : "") +
                (Input::released("Space") ? "R" : "") + " ";
    }
    EXPECT_EQ(seen, "PH R PH R   ");
}

TEST(Input, TheHeldLeftButtonIsATouch) {
    Stage stage;
    List<int> phases;
    const auto frame = [&] {
        stage.step();
        phases.add(Input::touchCount() ? Input::touch(0).phase : -1);
    };
    frame();
    Input::reportKey("Mouse0", true);
    frame();
    frame();
    Input::reportPointer({50, 60});
    frame();
    Input::reportKey("Mouse0", false);
    frame();
    frame();
    EXPECT_EQ(phases, (List<int>{-1, Touch::began, Touch::stationary, Touch::moved, Touch::ended, -1}));
}

TEST(Input, TheNearestColliderTakesThePressAndKeepsItsRelease) {
    Stage stage(buttons);
    stage.spawn("button");
    pointAt({0, 0});
    stage.step();
    stage.notes();
    Input::reportKey("Mouse0", true);
    stage.step();
    Object& dim = stage.spawn("dim", {0, 0, -1});
    stage.step();
    EXPECT_EQ(stage.notes(), "button pressed, dim awake, dim enabled, dim start, button pointer left");

    for (const bool down : {false, true}) Input::reportKey("Mouse0", down);
    stage.step(2);
    dim.collider().setEnabled(false);
    stage.step();
    EXPECT_EQ(stage.notes(), "button released, dim pressed, dim pointer left");
}

TEST(Input, ScreenPointsFollowTheCameraWithinAStep) {
    Stage stage;
    EXPECT_NEAR(Camera::toWorld({1280, 720}).x, 6.4, 1e-4);
    Camera::object().setX(10);
    EXPECT_NEAR(Camera::toWorld({1280, 720}).x, 16.4, 1e-4);
    Screen::setResolution(960, 720, false);
    Camera::setHalfHeight(3);
    EXPECT_NEAR(Camera::toWorld({960, 720}).x, 14, 1e-4);
}

}  // namespace
}  // namespace tests
