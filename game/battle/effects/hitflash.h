#pragma once

#include "engine/engine.h"

namespace battle {

// When something that is hit lights up: at most three times a second, since more can bring on a seizure.
class HitFlash {
public:
    bool begin(long frame) {  // false when it is too soon
        if (frame < begun + pause) return false;
        begun = frame;
        return true;
    }
    float seconds() const { return (World::frame() - begun) * frameSeconds; }

private:
    static constexpr int pause = 34;
    long begun = -1000;  // the logic frame
};

}  // namespace battle
