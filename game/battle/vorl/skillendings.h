// What attack objects, movers, pick-ups and enemy shots ask of the armaments.
// Those have no rules of their own yet: an ending shows a plain explosion, so that no shot stays
// hanging, and the rest does nothing.
#pragma once

#include "engine/engine.h"

namespace battle {

void createballistacluster(Vec3 at, float damage);
void createclusterbombbomb(Vec3 at, float damage);
inline void turnoffmagneticorb() {}
inline void gokidnapufohunt(Object& /*saucer*/, Object& /*human*/) {}

}  // namespace battle
