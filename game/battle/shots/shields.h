#pragma once

#include "game/battle/shots/bulletscript.h"

namespace battle {

// A shot of the city has met a shield.
struct Caught {
    bulletscript& bullet;
    Object& shield;

    void spend() const;                   // sparks, and the end of all but the hazards that stay
    bool wearDown(Object& holder) const;  // spends the shot on the holder's `vetterisshieldhp`; true when that is gone
};

// What stops a shot before it reaches the vorl, by the object's name. Each shield enters itself from its own file:
//     const Shields shields{{"mcoverloadshield", feedOverload}};
using Shields = Behaviours<const Caught>;

}  // namespace battle
