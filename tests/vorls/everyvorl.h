// For the tests that every vorl has to pass.
#pragma once

#include "game/battle/vorl/played.h"

#include <cstdlib>

namespace tests {

inline std::vector<int> everyVorl(int first = 0) {
    std::vector<int> vorls;
    for (int vorl = first; vorl < battle::Vorl::count; ++vorl) vorls.push_back(vorl);
    return vorls;
}

// Seed 1, or with VORL_SEEDS=10 in the environment seeds 1 to 10: each is a long battle for each vorl.
inline std::vector<int> seeds() {
    std::vector<int> all{1};
    const char* wanted = std::getenv("VORL_SEEDS");
    while (wanted && all.back() < std::atoi(wanted)) all.push_back(all.back() + 1);
    return all;
}

// "vorl1_2" for the vorl and the seed or slot of a case.
inline const auto vorlAndNumber = [](const auto& info) {
    return "vorl" + numText(std::get<0>(info.param)) + "_" + numText(std::get<1>(info.param));
};

// What must hold for one vorl in every frame, whatever is pressed. It stands in that vorl's tests:
//     const Invariant arrows{Vorl::doomterra, "arrows are never below 0", [] { return ...; }};
struct Invariant {
    int vorl;
    const char* says;
    bool (*holds)();

    Invariant(int vorl, const char* says, bool (*holds)()) : vorl(vorl), says(says), holds(holds) {
        all().push_back(this);
    }
    static std::vector<const Invariant*>& all() {
        static std::vector<const Invariant*> invariants;
        return invariants;
    }
};

}  // namespace tests
