// Places that tables give as {from: an anchor, add: an amount}, one coordinate at a time.
#pragma once

#include "engine/engine.h"

namespace battle {

float anchoredAt(Data rule, float asked = 0);  // a fresh draw; the anchor "asked" is the caller's own wish
void checkAnchor(Check& check, Data rule);

}  // namespace battle
