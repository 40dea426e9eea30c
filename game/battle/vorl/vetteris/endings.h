// What attack objects and enemy shots ask of Vetteris.
#pragma once

#include "engine/engine.h"

namespace battle {

void destroythisrocketsalvo(Object& rocket);
void destroythisdementedbomb(Object& bomb);
void createtopcannonexplosion(Vec3 at, int damage);
void createtopcannonlazer(Vec3 from, Vec3 to, int damage);
void createburnerash(Vec3 at);
void kurangidormantcoathp(Object& plate, int damage);

}  // namespace battle
