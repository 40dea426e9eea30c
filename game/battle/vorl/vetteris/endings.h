// What enemy shots ask of Vetteris.
#pragma once

#include "engine/engine.h"

namespace battle {

void kurangidormantcoathp(Object& plate, int damage);

}  // namespace battle
