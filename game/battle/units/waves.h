#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Soldiers that bosses, towers and vehicles bring. It chooses kind and way of arriving; the Crowd makes them.
class Waves : public Room {
public:
    static Vec3 endOfTheStreet(), beyondTheCorner();
    void spawnsoldierforboss1(int ke);  // a unit kind
    void createsoldieronthiscar(Object& obje, int amount);
    void createcitizenonthiscar(Object& obje);

    // These float out of the `mc1` of `obje`.
    void summonangel(Object& obje, int tipe);  // 1: the lazer angel; else the blitz angel
    void summonfuturer2(Object& obje);
    void summonfuturer2down(Object& obje);  // out of one of the boss's spawn points instead
    void summonbitbot(Vec3 pos);
};

}  // namespace battle
