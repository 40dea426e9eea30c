#include "engine/application/random.h"

namespace engine {
namespace {

uint64_t counter = 0;

// SplitMix64: the standard library's distributions differ between compilers.
uint64_t draw() {
    uint64_t bits = counter += 0x9e3779b97f4a7c15;
    bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ bits >> 27) * 0x94d049bb133111eb;
    return bits ^ bits >> 31;
}

}  // namespace

void Random::seed(uint64_t seed) { counter = seed; }

int Random::between(int first, int last) {
    if (last < first) std::swap(first, last);
    return static_cast<int>(first + static_cast<int64_t>(draw() % (int64_t{last} - first + 1)));
}

int Random::range(int first, int end) { return first == end ? first : between(first, first < end ? end - 1 : end + 1); }

float Random::real(float first, float last) {
    return first + (last - first) * (static_cast<float>(draw() >> 40) / 0xffffff);
}

}  // namespace engine
