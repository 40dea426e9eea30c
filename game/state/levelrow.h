#pragma once

#include "engine/engine.h"

namespace state {

// Values by level. A level beyond the row's end gets its last entry; a negative one is Missing.
class LevelRow : public List<float> {
public:
    LevelRow() = default;
    LevelRow(List<float> values) : List<float>(std::move(values)) {}
    const float& operator[](int level) const { return List<float>::operator[](std::min(level, size() - 1)); }
};

}  // namespace state
