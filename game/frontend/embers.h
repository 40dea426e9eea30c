#pragma once

#include "game/battle/effects/missilescript.h"

namespace frontend {

// A random number of thousandths, without `end`.
inline float thousandthsBelow(int first, int end) { return Random::range(first, end) / 1000.f; }

// A spark or puff of a backdrop, which drifts by `step` each frame until its time is up.
inline Object& sendEmber(const Template& look, Vec3 at, Object& backdrop, Vec2 step, float seconds) {
    Object& ember = spawn(look, at, backdrop);
    ember.get<battle::missilescript>().drift(step.x, step.y, seconds);
    return ember;
}

}  // namespace frontend
