#pragma once

#include "tools/baker/tree.h"

namespace baker {

struct Pair {
    double x = 0, y = 0;
};

// An SVG file and what its root element says.
struct Drawing {
    Drawing(std::string svg, Place place);

    std::string svg, hash;
    Place place;
    std::vector<std::string> colours;  // sorted
    Pair size;                         // in pixels
    Pair pivot{0.5, 0};                // shares from the lower left
};

}  // namespace baker
