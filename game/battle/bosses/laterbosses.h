// What shots and movers tell the bosses of cities 1 to 5. Those have no rules of their own yet.
#pragma once

#include "engine/engine.h"

namespace battle {

inline void createbossshipfunnelshot() {}

}  // namespace battle
