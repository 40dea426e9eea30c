#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Soldiers that bosses and vehicles bring. It chooses kind and way of arriving; the Crowd makes them.
class Waves : public Room {
public:
    void spawnsoldierforboss1(int ke);  // a unit kind
    void createsoldieronthiscar(Object& obje, int amount);
    void createcitizenonthiscar(Object& obje);
};

}  // namespace battle
