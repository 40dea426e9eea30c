#pragma once

#include "game/battle/ingamescript.h"

#include <span>

namespace battle {

// The steps of one vorl, boss or mode, by their words in the tick's table:
//     const TickSteps steps{{"rain", [](ingamescript&) { room<Azurath>().rain(); }}};
using TickSteps = Behaviours<ingamescript>;

// The start of play and the order of a tick. Each sub-step tests its own condition.
class Tick : public Room {
public:
    // A row of the tick's table: a step that all share, or the word of one in TickSteps.
    struct SubStep {
        SubStep(const char* word) : word(word) {}
        template <std::invocable Step>
        SubStep(Step step) : shared(step) {}
        void operator()() const;

        const char* word = nullptr;
        void (*shared)() = nullptr;
        mutable TickSteps::Step entered = nullptr;
    };

    Routine camerawait;  // stopping it from inside a sub-step also skips the rest of that tick

    void goplay();
    void gorealplay();
    Routine cameratimer();

private:
    void step();
    bool run(std::span<const SubStep> subSteps);  // false when one of them has stopped the tick
};

}  // namespace battle
