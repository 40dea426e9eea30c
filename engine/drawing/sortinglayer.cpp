#include "engine/drawing/sortinglayer.h"

#include "engine/content/content.h"

namespace engine {

SortingLayer::SortingLayer(std::string_view name) {
    static const List<std::string> names = Content::table("sorting").words();
    const auto found = std::find(names.begin(), names.end(), name);
    if (found == names.end()) throw Missing("no sorting layer is called \"" + std::string(name) + "\"");
    rank = static_cast<int>(found - names.begin());
}

}  // namespace engine
