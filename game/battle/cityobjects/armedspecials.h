#pragma once

#include "engine/engine.h"

namespace battle {

class buildingscript;

// An angel sword fresh from its pool: behind the street, with its blade sheathed.
void setangelsword(Object& objtaker);

// The claw begins anywhere on its way, and harmless.
void hangClaw(buildingscript& claw);

}  // namespace battle
