#pragma once

#include <cmath>

namespace engine {

// Copies of a sound that begin together would only be one louder sound: each gets a moment of its own.
class Stagger {
public:
    static constexpr float longest = 0.04f;  // seconds

    // By how many seconds the next copy is late; the first one never is.
    float next(long frame) {
        if (frame < first || frame >= first + framesTogether) {
            first = frame;
            copies = 0;
        }
        return longest * std::fmod(static_cast<float>(copies++) * goldenRatio, 1.f);
    }

private:
    static constexpr long framesTogether = 4;        // the device begins a sound every 23 ms, not in every frame
    static constexpr float goldenRatio = 0.618034f;  // its multiples never fall close together
    long first = 0;
    int copies = 0;
};

}  // namespace engine
