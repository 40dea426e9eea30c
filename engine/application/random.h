#pragma once

#include "engine/world/ref.h"

namespace engine {

// The one random source. Compilers differ in the order in which they work out a call's arguments:
// draw in statements of their own, or within braces.
class Random {
public:
    static void seed(uint64_t seed);
    static int between(int first, int last);  // both ends count
    static int range(int first, int end);     // without `end`, also when it is the smaller; equal: first
    static int below(int end) { return range(0, end); }
    static float real(float first, float last);
    static bool half() { return below(2) == 0; }
    template <class T>
    static const T& pick(const List<T>& from) {
        return from[below(from.size())];
    }
};

}  // namespace engine
