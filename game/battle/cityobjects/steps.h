// Small words that the steps of destructibles and pick-ups share.
#pragma once

#include "game/battle/ingamescript.h"
#include "game/battle/units/amount.h"

namespace battle {

// Counts a step off; true when the time is up. The margin keeps rounding from adding a step.
inline bool runsOut(float& seconds, float step = frameSeconds) {
    seconds -= step;
    if (seconds > 0.0005f) return false;
    seconds = 0;
    return true;
}

// A whole number from first to last, both included, in hundredths.
inline float hundredths(int first, int last) { return Random::between(first, last) / 100.f; }

inline bool machinesRest() { return battle->gamepause || battle->cinematicmode; }

}  // namespace battle
