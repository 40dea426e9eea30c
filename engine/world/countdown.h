#pragma once

#include "engine/world/routine.h"

namespace engine {

// Counts a step off; true when the time is up. The margin keeps rounding from adding a step.
inline bool runsOut(float& seconds, float step = frameSeconds) {
    seconds -= step;
    if (seconds > 0.0005f) return false;
    seconds = 0;
    return true;
}

// The same for what comes round again and again.
inline bool due(float& seconds, float period) {
    if (!runsOut(seconds)) return false;
    seconds = period;
    return true;
}

}  // namespace engine
