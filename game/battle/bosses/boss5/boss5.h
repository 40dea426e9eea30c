#pragma once

#include "engine/engine.h"

namespace battle {

// What hits on the ship's parts set off. The ship does not fight yet.
struct Boss5 {
    static void boss5goforward() {}
};

}  // namespace battle
