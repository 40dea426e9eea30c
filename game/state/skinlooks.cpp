#include "game/state/skinlooks.h"

namespace state {
namespace {

std::string lookOf(Data cell, int skin) {
    std::string key = cell.text();
    return key.replace(key.find('#'), 1, numText(skin + 1));
}

bool hasLooks(Data cell) { return cell.text().find('#') != std::string::npos; }

}  // namespace

void SkinLooks::load() {
    outfits.clear();
    for (const Data outfit : Content::table("outfits")) {
        outfits.emplace_back();
        for (const auto& [part, cell] : outfit.entries()) {
            Garment garment{part, {}, cell.isList() ? cell.wholes() : List<int>()};
            for (int skin = 0; hasLooks(cell) && skin < skins; ++skin)
                garment.looks.add(Template::named(lookOf(cell, skin)));
            outfits.back().add(garment);
        }
    }
}

void SkinLooks::dress(Object& rig, int vorl, int skin) const {
    for (const auto& [key, looks, lackedBy] : outfits[vorl]) {
        const Obj part = rig.part(key);
        if (!part) continue;  // a corpse may have lost some
        if (!looks.empty()) part->wear(looks[skin]);
        else if (lackedBy.empty()) part->setState(skin);
        else if (lackedBy.contains(skin)) part->hide();
    }
}

CONTENT_CHECK(skinlooks) {
    const Data outfits = Content::table("outfits");
    for (int vorl = 0; const Data outfit : outfits) {
        const Data rig = Content::templates()["mcvorl" + numText(++vorl)];
        for (const auto& [part, cell] : outfit.entries()) {
            if (rig && !Check::part(rig, part)) check.complain(cell, "the rig has no part '" + part + "'");
            if (!hasLooks(cell) && !cell.isList() && cell.text() != "state")
                check.complain(cell, "a part wears templates with # for the skin, shows it by 'state', or lists skins");
            for (int skin = 0; hasLooks(cell) && skin < SkinLooks::skins; ++skin)
                if (!Content::templates()[lookOf(cell, skin)])
                    check.complain(cell, "a skin lacks its template " + lookOf(cell, skin));
        }
    }
}

}  // namespace state
