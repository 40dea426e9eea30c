#pragma once

#include <string>
#include <string_view>

namespace engine {

// A name of content/tables/sorting.yaml. An empty one means "as the parent".
class SortingLayer {
public:
    SortingLayer() = default;
    SortingLayer(std::string_view name);  // throws Missing
    SortingLayer(const char* name) : SortingLayer(std::string_view(name)) {}
    SortingLayer(const std::string& name) : SortingLayer(std::string_view(name)) {}
    explicit operator bool() const { return rank >= 0; }
    bool operator==(const SortingLayer&) const = default;
    int rank = -1;  // back to front
};

}  // namespace engine
