#pragma once

#include "tools/baker/tree.h"

#include <map>

namespace baker {

// Replacements of colours, all made at once. Colours are written "#rrggbb" in lower case.
class Palette {
public:
    // From a map of colours, or from the name of one in `named`.
    static Palette read(const Node& written, const Node& named);
    Tree tree(Place place) const;

    Palette followedBy(const Palette& outer) const;
    // As followedBy, but what the variant says about a colour of the drawing comes first.
    Palette variedBy(const Palette& variant) const;
    Palette limitedTo(const std::vector<std::string>& colours) const;

    std::string recolour(std::string_view svg) const;
    static std::vector<std::string> coloursIn(std::string_view svg);
    std::string key() const;  // empty when nothing is replaced

private:
    std::map<std::string, std::string> swaps;
};

}  // namespace baker
