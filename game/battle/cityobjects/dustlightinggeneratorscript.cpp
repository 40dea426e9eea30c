#include "game/battle/cityobjects/dustlightinggeneratorscript.h"

#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"

namespace battle {

COMPONENT(dustlightinggeneratorscript);

void dustlightinggeneratorscript::start() {
    every(frameSeconds, [this] { step(); });
}

void dustlightinggeneratorscript::step() {
    object.moveBy(spdx, spdy);
    if (--particletime <= 0) {
        particletime = Effects::quality();
        Vec3 spark = object.position();
        for (int left = ceilwhole(2.0 / Effects::quality()); left > 0; --left) {
            spark = spark + Vec3{thousandths(-50, 49), thousandths(-50, 49)};
            battle->effects.createfxdustlighting2(spark);
        }
    }
    if (runsOut(selama)) object.destroy();
}

}  // namespace battle
