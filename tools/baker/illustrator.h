#pragma once

#include "tools/baker/pictures.h"

namespace baker {

// Gives templates and scenes their pictures: every `art` becomes a number, `frames` become states,
// and every track becomes a map from time to value in the order of time.
class Illustrator {
public:
    Illustrator(Pictures& pictures, const Node& palettes) : pictures(pictures), palettes(palettes) {}
    Tree illustrate(const Node& written) { return object(written, {}); }

private:
    Tree object(const Node& written, const Palette& outer);
    Wish wishOf(const Node& written, Wish inherited) const;
    Wish wishOfPart(const Node& object, const std::string& path, Wish wish) const;
    Tree picture(const Wish& wish, Place place);
    Tree trackPicture(const Tree& value, Wish part);
    std::vector<Tree> frames(const Node& written, const Wish& own);
    Tree state(const Tree& written, const Node& object, const Wish& own);

    Pictures& pictures;
    const Node& palettes;
    std::map<Tree, Tree> statesWithoutArt;  // the same for every skin, so made once
};

}  // namespace baker
