#pragma once

#include <algorithm>
#include <cmath>
#include <span>

namespace engine {

// Turns the mix down at once when it would clip, and up again within a quarter of a second.
class Limiter {
public:
    static constexpr float ceiling = 0.95f;

    void apply(std::span<float> samples) {
        for (float& sample : samples) {
            peak = std::max({std::abs(sample), peak * release, ceiling});
            sample *= ceiling / peak;
        }
    }

private:
    static constexpr float release = 0.99997f;  // a sample, in stereo at 44.1 kHz
    float peak = ceiling;
};

}  // namespace engine
