#pragma once

#include "engine/engine.h"

namespace battle {

// The clouds that follow the god's health. The god does not fight yet.
struct GodCloud {
    static void activatecloudparticle(float /*health*/) {}
};

}  // namespace battle
