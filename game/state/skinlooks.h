#pragma once

#include "engine/engine.h"

namespace state {

// What the vorls' rigs wear in each skin, from tables/outfits.
struct SkinLooks {
    static constexpr int skins = 11;

    struct Garment {
        std::string part;
        List<Template> looks;  // [skin]; without any, the part's state is the skin
        List<int> lackedBy;    // the skins that go without the part
    };
    List<List<Garment>> outfits;  // [vorl]

    void load();
    void dress(Object& rig, int vorl, int skin) const;  // in battle and in the shop alike
};

}  // namespace state
