#pragma once

#include "engine/world/object.h"

namespace engine {

// Stops the world behind a panel: no clip, routine, body or new contact moves on. Only the panel goes on, and
// whatever says `unpaused: {}` in its data, each with all its parts.
class Standstill {
public:
    static void behind(Object& panel);          // until that is hidden or gone
    static void behindButClips(Object& panel);  // the same, but for the clips, which play on
    static bool on();
    static bool holds(const Object& object);
    static bool holdsClipOf(const Object& object);
};

}  // namespace engine
