#include "game/battle/vorl/skillendings.h"

#include "game/battle/effects/effects.h"

namespace battle {

void createballistacluster(Vec3 at, float) { battle->effects.createexplosion(at); }
void createclusterbombbomb(Vec3 at, float) { battle->effects.createexplosion(at); }

}  // namespace battle
