#include "tools/baker/palette.h"

#include <cctype>

namespace baker {
namespace {

// Empty for anything but three or six hexadecimal digits after "#".
std::string plainColour(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 4 && text.size() != 7)) return {};
    std::string colour = "#";
    for (unsigned char digit : text.substr(1)) {
        if (!std::isxdigit(digit)) return {};
        colour.append(text.size() == 4 ? 2 : 1, static_cast<char>(std::tolower(digit)));
    }
    return colour;
}

template <class Visit>
void eachColour(std::string_view svg, Visit visit) {
    for (size_t at = svg.find('#'); at != std::string_view::npos; at = svg.find('#', at + 1)) {
        const std::string_view before = svg.substr(0, at);
        if (before.ends_with("url(") || before.ends_with("href=\"") || before.ends_with("href='")) continue;
        size_t end = at + 1;
        while (end < svg.size() && std::isalnum(static_cast<unsigned char>(svg[end]))) ++end;
        const size_t length = end - at == 9 ? 7 : end - at;  // an alpha stays as it is
        if (const std::string colour = plainColour(svg.substr(at, length)); !colour.empty()) visit(colour, at, length);
    }
}

}  // namespace

Palette Palette::read(const Node& written, const Node& named) {
    Palette palette;
    const Node* map = written.isValue() ? named.get(written.text).get() : &written;
    if (!map) complain(written.place, "unknown palette '" + written.text + "'");
    else if (!map->isMap()) complain(map->place, "a palette is a map from colour to colour");
    if (!map || !map->isMap()) return palette;
    for (const auto& [key, value] : map->items) {
        const std::string from = plainColour(key), to = plainColour(value->text);
        if (from.empty() || to.empty()) complain(value->place, "a palette replaces \"#rrggbb\" by \"#rrggbb\"");
        else palette.swaps[from] = to;
    }
    return palette;
}

Tree Palette::tree(Place place) const {
    Node map = mapAt(place);
    for (const auto& [from, to] : swaps) map.items.emplace_back(from, textTree(to, place));
    return finish(std::move(map));
}

Palette Palette::followedBy(const Palette& outer) const {
    Palette both = outer;
    for (const auto& [from, to] : swaps) {
        const auto further = outer.swaps.find(to);
        both.swaps[from] = further == outer.swaps.end() ? to : further->second;
    }
    return both;
}

Palette Palette::variedBy(const Palette& variant) const {
    Palette both = followedBy(variant);
    for (const auto& [from, to] : variant.swaps) both.swaps[from] = to;
    return both;
}

Palette Palette::limitedTo(const std::vector<std::string>& colours) const {
    Palette limited;
    for (const auto& [from, to] : swaps)
        if (from != to && std::ranges::binary_search(colours, from)) limited.swaps[from] = to;
    return limited;
}

std::string Palette::recolour(std::string_view svg) const {
    std::string result;
    size_t copied = 0;
    eachColour(svg, [&](const std::string& colour, size_t at, size_t length) {
        const auto swap = swaps.find(colour);
        if (swap == swaps.end()) return;
        result.append(svg.substr(copied, at - copied)).append(swap->second);
        copied = at + length;
    });
    return result.append(svg.substr(copied));
}

std::vector<std::string> Palette::coloursIn(std::string_view svg) {
    std::vector<std::string> colours;
    eachColour(svg, [&](const std::string& colour, size_t, size_t) { colours.push_back(colour); });
    std::ranges::sort(colours);
    colours.erase(std::unique(colours.begin(), colours.end()), colours.end());
    return colours;
}

std::string Palette::key() const {
    std::string key;
    for (const auto& [from, to] : swaps) key.append(from).append(to);
    return key;
}

}  // namespace baker
