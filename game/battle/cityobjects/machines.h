// What the steps of vehicles, flyers and armed buildings ask about the street.
#pragma once

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/amount.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/vorl/targets.h"

namespace battle {

inline float vorlX() { return battle->mcvorl->x(); }
inline float vorlY() { return battle->mcvorl->y(); }
inline float threatX(const buildingscript& self) { return battle->targets.mintaclosestthreat(self.object).x(); }

// So near on the left, or anywhere on the right.
inline bool threatWithin(const buildingscript& self, float range) { return threatX(self) >= self.object.x() - range; }
inline bool vorlWithin(const buildingscript& self, float range) { return vorlX() >= self.object.x() - range; }

inline bool whollyInView(const buildingscript& self) { return self.object.x() <= View::fog() - self.widthe; }
inline bool entersView(const buildingscript& self) { return self.object.x() <= View::right() + self.widthe; }

inline void turnFacing(buildingscript& self) { self.facing = self.facing == "left" ? "right" : "left"; }

// The firing cycle that armed cars share with towers. The shots come from the events of state 1.
void waitToShoot(buildingscript& self);
void keepShooting(buildingscript& self);
void reload(buildingscript& self);

}  // namespace battle
