#pragma once

#include "engine/engine.h"

namespace battle {

// Lower things are drawn in front: one unit of height is 100 orders.
int orderAtHeight(float y);

void sortthis(Object& obj);  // its parts follow, by the `order` in their data

// Nothing stands before a face, and these have one: the city's boss while it fights, and the pumpkin.
bool facesABoss();
void passBehindFaces(Object& object, int order = 0);  // but before houses and the bodies of bosses
void passBehindBosses(Object& object);                // and houses, but before the road

}  // namespace battle
