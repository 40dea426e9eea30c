#pragma once

#include "game/battle/armaments/armamentscript.h"
#include "game/battle/armaments/loadout.h"
#include "game/battle/vorl/played.h"
#include "game/state/armaments.h"
#include "tests/vorls/provingground.h"

namespace tests {

// The story lines that put these armaments into the vorl's slots.
inline std::string equipping(int vorl, const List<int>& types, int level = 0) {
    std::string lines;
    for (int slot = 0; slot < types.size(); ++slot) {
        const std::string place = "[" + numText(vorl) + "][" + numText(slot) + "] ";
        lines += "set vorlarmamentequippedlist" + place + numText(types[slot]) + "\n";
        lines += "set vorlarmamentequippedlevel" + place + numText(level) + "\n";
    }
    return lines;
}

// The story lines of a vorl that has everything, and five armaments at their last level: that type and the next four.
inline std::string fullyArmed(int vorl, int firstType) {
    using state::Armaments;
    List<int> types;
    for (int slot = 0; slot < Armaments::slots; ++slot) types.add((firstType + slot) % battle::Armament::count);
    return "maxout " + numText(vorl) + "\nset vorlarmamentslotunlocked[" + numText(vorl) + "] " +
           numText(Armaments::slots) + "\n" + equipping(vorl, types, Armaments::lastLevel);
}

inline const List<Obj>& companions() { return battle::room<battle::Loadout>().armamentlist; }
inline battle::armamentscript& companion(int slot = 0) { return companions()[slot]->get<battle::armamentscript>(); }

// Zividodur on the proving ground, with armaments.
struct Outfit : ProvingGround {
    explicit Outfit(const List<int>& types, int level = 0, const std::string& prepare = "")
        : ProvingGround(0, prepare + "\n" + equipping(0, types, level)) {}

    bool reaches(const std::string& beha, float seconds = 15) {
        return until([&] { return companion().beha == beha; }, seconds);
    }
};

}  // namespace tests
