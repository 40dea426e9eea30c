#pragma once

#include "engine/engine.h"

namespace ui {

// Slides a knob or a marker along its track.
inline void setLocalX(Object& object, float x) {
    const Vec3 at = object.localPosition();
    object.setLocalPosition({x, at.y, at.z});
}

inline void setLocalY(Object& object, float y) {
    const Vec3 at = object.localPosition();
    object.setLocalPosition({at.x, y, at.z});
}

}  // namespace ui
