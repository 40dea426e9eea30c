#pragma once

#include "tools/baker/atlas.h"

namespace baker {

// A picture as an object or a track asks for it.
struct Wish {
    Tree art;  // none: an empty picture
    Palette palette;
    std::optional<Pair> size, pivot;
    Pair slice;
};

// Numbers the pictures that the content asks for and describes them to the game.
class Pictures {
public:
    explicit Pictures(const Workshop& shop);
    int number(const Wish& wish);
    Tree packPages() { return atlas.pack(); }
    Tree list() const;

private:
    struct Picture {
        std::string name;
        Pair size, pivot;
        int motif;  // of the atlas; -1 for an empty picture
        Place place;
    };

    const Drawing* drawing(const std::string& name);
    Tree describe(const Picture& picture) const;

    const Workshop& shop;
    Atlas atlas;
    std::map<std::string, fs::path> files;
    std::map<std::string, Drawing> drawings;
    std::vector<Picture> pictures;
    std::map<std::array<double, 5>, int> numbers;
};

}  // namespace baker
