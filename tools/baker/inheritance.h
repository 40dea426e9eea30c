#pragma once

#include "tools/baker/tree.h"

#include <map>

namespace baker {

// Resolves `like` and `clip`. An object is a pile of layers, the entries that speak of it, of which
// later ones win. Pictures are left as they are written, with each object's palette as one map.
class Inheritance {
public:
    Inheritance(const Node& templates, const Node& clips, const Node& palettes);
    Tree object(const Tree& written);
    Tree scene(const std::vector<Tree>& files, Place place);

private:
    using Layers = std::vector<Tree>;
    struct Family {
        std::string link, kind;
        std::map<std::string, Tree> members;
    };

    Tree resolve(const Layers& own);
    Tree combine(const Layers& own);
    Tree state(const Layers& own);
    Layers withBases(const Layers& own, const Family& family);
    void addBases(const Node& names, const Family& family, Layers& pile, Layers& path);

    Family templates{"like", "template", {}}, clips{"clip", "clip", {}};
    const Node& palettes;
    std::map<Layers, Tree> resolved;  // empty while it is being resolved
    std::map<Layers, Tree> resolvedStates;
};

}  // namespace baker
