#pragma once

#include "engine/engine.h"

namespace ui {

// The curtain between two scenes, in the look of the vorl in use. It hangs itself before the camera,
// so a scene needs no objects for it. Whoever leaves saves first, where that is wanted.
class Transition {
public:
    static void arrive();
    static void leave(const std::string& tujuan);  // only the first call in a scene counts
    static void leave(const std::string& tujuan, const Template& look);
    static bool leaving();

    // Before a finished vorl replays its tutorial: the stats that it borrows there are then
    // replaced by its own again, and not by a new vorl's.
    static void keepVorl();
    static void returnBorrowedStats();  // the curtain does, and whoever closes the game in a battle

    static void transisinow(const std::string& tujuan);
};

}  // namespace ui
