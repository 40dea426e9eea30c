#pragma once

#include "engine/world/geometry.h"

namespace engine {

// The size that the game has chosen. Full screen scales it up to the display, with bars.
class Screen {
public:
    static int width();
    static int height();
    static bool fullScreen();
    static void setResolution(int width, int height, bool fullScreen);
    static int displayWidth();
    static int displayHeight();
    static Vec2 pictureSize(int outerWidth, int outerHeight);  // the screen scaled up into so many pixels
    static void setDisplay(int width, int height);             // for the window and the headless player
};

}  // namespace engine
