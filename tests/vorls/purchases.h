// Story lines that give a vorl what its den sells. A fixture names them once for its vorl:
//     inline constexpr auto skill = skillOf<battle::Vorl::azurath>;
#pragma once

#include "engine/engine.h"

namespace tests {

inline std::string bought(const std::string& field, int vorl, int number, int level) {
    return "set " + field + "[" + numText(vorl) + "][" + numText(number) + "] " + numText(level) + "\n";
}

template <int vorl>
std::string skillOf(int slot, int level) {
    return bought("vorlskilllvl", vorl, slot, level);
}

template <int vorl>
std::string mutationOf(int number, int level) {
    return bought("vorlmutationlvl", vorl, number, level);
}

template <int vorl>
std::string decorationOf(int number) {
    return bought("vorldecorowned", vorl, number, 0);
}

template <int vorl>
std::string skinOf(int number) {
    return "set vorlskinchoosen[" + numText(vorl) + "] " + numText(number) + "\n";
}

}  // namespace tests
