#pragma once

#include "engine/engine.h"

namespace battle {

// The swords of the wounded god, who does not fight yet.
struct CloudSwords {
    static void activatecloudsword() {}
};

}  // namespace battle
