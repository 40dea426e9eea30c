#pragma once

#include "engine/engine.h"

namespace battle {

class missilescript;

// In every city a plain house now and then gives up a key to the hollow, in a cloud of bats.
void cekhalokeydrop(Vec3 pos);

missilescript& releaseBat(Vec3 at, Vec2 step);

}  // namespace battle
