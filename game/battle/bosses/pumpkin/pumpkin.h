#pragma once

#include "engine/engine.h"

namespace battle {

// What breaking things sets off at Halloween. That stage has no events yet.
struct Pumpkin {
    static void cekhalokeydrop(Vec3) {}
    static void createhalloweenghostdead(Vec3) {}
    static void createhalloweentimebonus(Vec3) {}
    static void createpumpkinhit() {}
    static void pumpkinbossdead() {}
    static void createpumpkinrain() {}
};

}  // namespace battle
