#pragma once

#include <vector>

namespace engine {

// The plan of pages, the most urgent first. It is read off the objects that exist, so a
// battle's plan has its own city and its own vorl in the skin that it wears, and nobody keeps a list.
std::vector<int> pagesWorthHolding();

}  // namespace engine
