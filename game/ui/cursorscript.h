#pragma once

#include "engine/engine.h"

namespace ui {

// The on-screen cursor, which outlives every scene. It follows the pointer; in gamepad mode the stick
// moves it, and it hovers, presses and clicks the buttons that it touches.
class cursorscript : public Component {
public:
    bool blacklaunched = false;  // a dimming layer is up
    Obj objbtn;                  // the button that it hovers

    static cursorscript& shared();

    void reloadmader();  // at the start of a scene
    void enableme();
    void disableme();
    void clickmouse() { looksPressed = true; }
    void upmouse() { looksPressed = false; }
    void gorebuffer();  // rests the collider, so that what lies under it is met anew

private:
    enum Entry { none = -1, select, back };

    void update() override;
    void picture() override;
    void entered(Object& other) override;
    void left(Object& other) override;
    void followPointer();
    void followStick();
    bool scanKeys();
    bool scanTriggers();
    void press(int entry);
    void finishPress();
    void leaveButton();

    Obj mcdummymouse, mcmobileautotargeting;  // of the scenes that have them
    List<Obj> interruptions;                  // of a battle: while one is shown, the sight is an arrow again
    Vec2 fromCamera;
    float blackzeposition = 100000;
    bool looksPressed = false, pressPending = false, rtpress = false, ltpress = false;
    int iosclickedbutton = none;
    Routine rebufferwait;
};

}  // namespace ui
