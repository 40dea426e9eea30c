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
    static bool mouseLost();  // the mouse buttons released in this frame were not let go: they click nothing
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
    static void reportMouseLost();  // its buttons may be let go elsewhere, so none stays held
    static void reportFinger(long finger, Vec2 position, Touch::Phase phase);  // the newest is the pointer

    // For the engine.
    static void step();
    static void forget();
};

}  // namespace engine
