#pragma once

#include "engine/engine.h"

namespace battle {

// The rotation that points from one place at another, in (-360, 0]: 0 faces right, -90 down.
inline float askangle(Vec3 posawal, Vec3 postarget) {
    return std::atan2(posawal.y - postarget.y, posawal.x - postarget.x) * 180 / 3.1415927f - 180;
}

}  // namespace battle
