#include "game/battle/armaments/armament.h"

#include "game/battle/setup/lists.h"

namespace battle {
namespace {

std::array<Armament, Armament::count>& allKinds() {
    static std::array<Armament, Armament::count> kinds;
    return kinds;
}

}  // namespace

Armament::Entry::Entry(Type type, void (*fill)(Armament&), Entries::Place place) {
    if (Entries::claim("the entry for armament " + numText(int{type}), place)) fill(allKinds().at(type));
}

const Armament& Armament::of(int type) { return allKinds().at(type); }

CONTENT_CHECK(armaments) {
    const Data table = Content::table("armaments");
    if (table.size() != Armament::count || Lists::armamentlinkage.size() != Armament::count)
        return check.complain(table, "each of the 48 armaments needs a row and a template");
    for (int type = 0; type < Armament::count; ++type) {
        const Data companion = Lists::armamentlinkage[type].data();
        if (!companion["armamentscript"]) check.complain(companion, "an armament needs an armamentscript");
        if (Armament::of(type).mounted() != (table[type]["mount"].whole() >= 0))
            check.complain(table[type], "a mounted armament needs a mount from 0 to 2, and a free one -1");
    }
}

}  // namespace battle
