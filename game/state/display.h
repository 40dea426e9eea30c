#pragma once

#include "engine/engine.h"

namespace state {

// The window, the camera's height and the cursor object. What the cursor does is its component's business.
struct Display {
    List<List<int>> ratiolist{{5, 4}, {3, 2}, {16, 9}, {4, 3}};
    List<List<List<int>>> resolutionlist{// the sizes offered for each ratio
                                         {{800, 640}},
                                         {{800, 600}},
                                         {{1280, 720}, {1176, 664}, {1920, 1080}, {3840, 2160}},
                                         {{800, 600}}};

    static void adoptChoice();  // copies the saved display settings into savedratio and its like
    static void loadresolution();
    static void createcursor(const Template& mccursor);
    static void followInputMode();  // the cursor, after the mode has changed
    static void nohittingblack();   // after a dimming panel has closed
};

}  // namespace state
