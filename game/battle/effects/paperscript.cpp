#include "game/battle/effects/paperscript.h"

namespace battle {

COMPONENT(paperscript);

void paperscript::start() {
    every(frameSeconds, [this] {
        object.moveBy(spdx, -spdy);
        if (object.y() <= Camera::view().bottom + 0.25f) object.destroy();
    });
}

}  // namespace battle
