#pragma once

#include "engine/engine.h"

namespace battle {

// Ano's frenzy and wasps, which it does not have yet.
struct Ano {
    static void govasheerafrenzy() {}
    static void spawnwaspfromhuman(Vec3 /*pos*/) {}
};

}  // namespace battle
