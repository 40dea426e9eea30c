#pragma once

#include "game/state/save.h"

namespace state {

// The last stretch of every load. The readers have brought each list to its full length;
// this mends the values that older versions left unset, and those that make no sense.
struct Migration {
    // Makes the save the live state, and lets the time since it pass for every pet.
    static void copylocalvariablefromthisdata(Save save);
    static void mend(Save& save);
    static std::uint64_t playTimeOf(const Save& save);  // in frames, about: earlier versions did not count it
};

}  // namespace state
