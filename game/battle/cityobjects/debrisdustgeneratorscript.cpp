#include "game/battle/cityobjects/debrisdustgeneratorscript.h"

#include "game/battle/effects/effects.h"
#include "game/battle/loop/view.h"

namespace battle {

COMPONENT(debrisdustgeneratorscript);

void debrisdustgeneratorscript::start() {
    every(frameSeconds, [this] { step(); });
}

void debrisdustgeneratorscript::step() {
    object.moveBy(spdx / 2, spdy / 2);
    spdy -= gravity / 2;
    if (runsOut(dustper)) {
        dustper = Effects::quality() * 0.02f;
        battle->effects.createdebrisdusthere(object.position());
    }
    if (object.y() <= View::bottom() || runsOut(selama)) object.destroy();
}

}  // namespace battle
