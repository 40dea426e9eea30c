#pragma once

#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/targets.h"

namespace battle {

// Readies a rock or a seed for the arc from one point towards another; one of its setters then starts it.
inline hitcolliderscript& lob(Object& thing, Vec3 from, Vec3 to) {
    hitcolliderscript& flight = thing.get<hitcolliderscript>();
    const Arc arc = Targets::itungarcmovement(from, to);
    flight.spdx = arc.spdx;
    flight.spdy = arc.spdy;
    flight.selama = 9999;
    flight.gravity = 0.02f;
    flight.tipemovement = 1;
    return flight;
}

}  // namespace battle
