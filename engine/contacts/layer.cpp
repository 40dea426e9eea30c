#include "engine/contacts/layer.h"

#include "engine/content/content.h"

#include <charconv>

namespace engine {

Layer Layer::named(std::string_view name) {
    static const Data names = Content::table("layers")["names"];
    int number = -1;
    if (std::from_chars(name.data(), name.data() + name.size(), number).ptr != name.data() + name.size())
        number = names[name].whole(-1);
    if (number < 0 || number >= count) throw Missing("no contact layer is called \"" + std::string(name) + "\"");
    return number;
}

}  // namespace engine
