#include "game/battle/effects/fireballlinescript.h"

#include "game/battle/loop/angles.h"

namespace battle {

COMPONENT(fireballlinescript);

void fireballlinescript::gotimer() {
    linewait.stop();
    linewait = every(frameSeconds, [this] { linetimer(); });
}

void fireballlinescript::linetimer() {
    if (!objtofollow) {
        object.setState(1);
        return linewait.stop();
    }
    object.setRotation(askangle(object.position(), objtofollow->position()));
    object.setScaleX((objtofollow->x() - object.x()) / widthawal);
}

}  // namespace battle
