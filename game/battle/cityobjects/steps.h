// Small words that the steps of destructibles, pick-ups, shots and timers share.
#pragma once

#include "game/battle/effects/amount.h"
#include "game/battle/ingamescript.h"
