// What Goldking's attack objects ask for on their way.
#pragma once

#include "engine/engine.h"

namespace battle {

void createmoonspearsplash(Vec3 at, int damage);
void creategoldpillar(Vec3 at, int damage);
void creategoldchestwave(Vec3 at);
void openthisgoldchest(Object& chest);

}  // namespace battle
