#pragma once

#include <string_view>

namespace engine {

// A contact layer: a number, or a name of content/tables/layers.yaml, which also says which meet.
struct Layer {
    static constexpr int count = 64;
    constexpr Layer(int number = 0) : number(number) {}
    static Layer named(std::string_view nameOrNumber);  // throws Missing
    constexpr bool operator==(const Layer&) const = default;
    int number;
};

}  // namespace engine
