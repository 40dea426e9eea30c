#pragma once

#include "engine/world/geometry.h"

#include <string>

namespace engine {

class Application {
public:
    static bool isMobile();  // started with --mobile
    static void setMobile(bool mobile);
    static void quit(int status = 0);  // after this frame
    static bool quitting();
    static int exitStatus();
    static bool openAddress(const std::string& address);  // http and https only; logged without a window
    static void showSystemPointer(bool show);
    static bool systemPointerShown();
    static void moveSystemPointer(Vec2 screen);
    static float secondsSincePicture();  // 1/60 without a window

    // Forgets the last run, calls what the game has entered with NewRun, and opens the scene.
    static void begin(const std::string& firstScene);
    static std::string contentFolder();  // beside the program, or one above
};

// Puts a file's static state back to its defaults before each run: static const NewRun reset{[] { ... }};
struct NewRun {
    explicit NewRun(void (*reset)());
};

}  // namespace engine
