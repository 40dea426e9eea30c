#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The start of play and the order of a tick. Each sub-step tests its own condition.
class Tick : public Room {
public:
    Routine camerawait;  // stopping it from inside a sub-step also skips the rest of that tick

    void goplay();
    void gorealplay();
    Routine cameratimer();

private:
    void step();
    template <class SomeRoom>
    void run(SomeRoom& room, void (SomeRoom::*subStep)());
};

}  // namespace battle
