#include "engine/input/devices.h"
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

TEST(Input, AnAutoClickerKeepsNoOtherKeyWaiting) {
    Stage stage;
    for (int frame = 0; frame < 300; ++frame) {
        for (const bool down : {true, false, true, false}) Input::reportKey("Mouse0", down);
        stage.step();
    }
    Input::reportKey("Escape", true);
    stage.step(15);
    EXPECT_TRUE(Input::held("Escape"));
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

struct Gamepads : testing::Test {
    ~Gamepads() override {
        for (const int pad : {1, 2}) unplug(pad);
    }

    static void hold(int pad, int button, bool down) {
        SDL_Event event{.type = static_cast<Uint32>(down ? SDL_CONTROLLERBUTTONDOWN : SDL_CONTROLLERBUTTONUP)};
        event.cbutton.which = pad;
        event.cbutton.button = button;
        reportDeviceEvent(event);
    }
    static void tilt(int pad, int axis, double share) {
        SDL_Event event{.type = SDL_CONTROLLERAXISMOTION};
        event.caxis.which = pad;
        event.caxis.axis = axis;
        event.caxis.value = static_cast<Sint16>(share * SDL_JOYSTICK_AXIS_MAX);
        reportDeviceEvent(event);
    }
    static void unplug(int pad) {
        SDL_Event event{.type = SDL_CONTROLLERDEVICEREMOVED};
        event.cdevice.which = pad;
        reportDeviceEvent(event);
    }
    // What the game sees after as many frames as the reports may need: the stick, A and the cross.
    std::string seen() {
        stage.step(5);
        return numText(Input::axis("Horizontal")) + (Input::held("JoystickButton0") ? " A" : "") +
               (Input::held("DPAD0") ? " left" : "");
    }

    Stage stage;
};

TEST_F(Gamepads, NoneLetsGoOfWhatAnotherHolds) {
    tilt(1, SDL_CONTROLLER_AXIS_LEFTX, -1);
    for (const int button : {SDL_CONTROLLER_BUTTON_A, SDL_CONTROLLER_BUTTON_DPAD_LEFT}) hold(1, button, true);
    EXPECT_EQ(seen(), "-1 A left");
    tilt(2, SDL_CONTROLLER_AXIS_LEFTX, 0.02);
    for (const bool down : {true, false})
        for (const int button : {SDL_CONTROLLER_BUTTON_A, SDL_CONTROLLER_BUTTON_DPAD_LEFT}) hold(2, button, down);
    EXPECT_EQ(seen(), "-1 A left");
    hold(2, SDL_CONTROLLER_BUTTON_A, true);
    unplug(2);
    EXPECT_EQ(seen(), "-1 A left");
    hold(2, SDL_CONTROLLER_BUTTON_A, true);
    unplug(1);
    EXPECT_EQ(seen(), "0 A");
}

TEST_F(Gamepads, TremblingAtTheEdgeOfItsRestKeepsNothingWaiting) {
    for (const auto& [axis, edge] :
         {std::pair{SDL_CONTROLLER_AXIS_LEFTX, 0.2}, {SDL_CONTROLLER_AXIS_TRIGGERLEFT, 0.25}}) {
        for (int report = 0; report < 1000; ++report) tilt(1, axis, edge + (report % 2 ? -0.01 : 0.01));
        hold(1, SDL_CONTROLLER_BUTTON_START, true);
        stage.step();
        EXPECT_TRUE(Input::pressed("JoystickButton10")) << axis;
        hold(1, SDL_CONTROLLER_BUTTON_START, false);
        stage.step();
    }
    EXPECT_TRUE(Input::held("LT"));
    tilt(1, SDL_CONTROLLER_AXIS_TRIGGERLEFT, 0.17);  // where worn ones rest
    stage.step();
    EXPECT_TRUE(Input::released("LT"));
}

}  // namespace
}  // namespace tests
