#pragma once

#include "game/battle/ingamescript.h"

#include <span>

namespace battle {

// The start of play and the order of a tick. Each sub-step tests its own condition.
class Tick : public Room {
public:
    using SubStep = void (*)();

    Routine camerawait;  // stopping it from inside a sub-step also skips the rest of that tick

    void goplay();
    void gorealplay();
    Routine cameratimer();

private:
    void step();
    bool run(std::span<const SubStep> subSteps);  // false when one of them has stopped the tick
};

}  // namespace battle
