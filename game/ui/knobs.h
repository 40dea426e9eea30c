#pragma once

#include "engine/engine.h"

namespace ui {

class btnscript;

// The knobs and step buttons of the two volumes and the cursor's speed. They change the setting at
// once and ask the scene to show it; saving is the business of the options around them.
class Knobs {
public:
    static void press(btnscript& button);
    static void drag(btnscript& button);     // each frame while a knob is held
    static void release(btnscript& button);  // a held step button makes one more step
    static void drop(btnscript& button);     // ends the hold and changes nothing

    static void loadoptionsvolume(Object& panel);  // bars, numbers and knobs of one that is like `volumepanel`
    static void showSpeed(Object& knob, Object& bar, Object& number);
};

}  // namespace ui
