#pragma once

#include "engine/input/key.h"
#include "engine/world/geometry.h"

namespace engine {

struct Touch {
    enum Phase { began, moved, stationary, ended, cancelled };
    Vec2 position;
    Phase phase = began;
};

// The player's hands in this logic frame. Each press and each release is seen in exactly one.
class Input {
public:
    static bool pressed(Key key);
    static bool held(Key key);
    static bool released(Key key);
    // The window has lost or got the focus; a gamepad is gone. What is released in that frame, no hand has let go.
    static bool focusChanged();
    static bool padLost();
    // "Horizontal", "Vertical", "RT", "LT", "DPAD", "Mouse ScrollWheel"
    static float axis(std::string_view name);
    static Vec2 pointer();  // screen pixels from the lower left; its buttons are "Mouse0" and "Mouse1"
    static bool pointerMoved();
    static int touchCount();  // the held left button is the first touch
    static Touch touch(int index);

    // What devices and the headless player report. It is queued for the coming logic frames.
    static void reportKey(Key key, bool down);
    static void reportAxis(std::string_view name, float value);
    static void reportPointer(Vec2 position);
    static void reportFocus(bool gained);  // mouse buttons may be let go elsewhere, so none stays held
    static void reportPadLost();
    static void reportFinger(long finger, Vec2 position, Touch::Phase phase);  // the newest is the pointer

    // For the engine.
    static void step();
    static void forget();
};

}  // namespace engine
