#include "game/battle/loop/view.h"

#include "game/battle/bosses/fight.h"

namespace battle {

// With its back in the picture. In a narrow view a boss fight needs that room.
float View::vorlPlace() {
    const float least = battle->fight.bosstitlealreadyshown ? 1.25f : 1.9f;
    return left() + std::clamp(Camera::halfWidth() - 3.4f, least, 2.4f);
}

void View::gocamshake() {
    onshakecam = 1;
    shaketime = shaketimetemp;
}

void View::shakeStep() {
    if (onshakecam == -1) return;
    Object& camera = Camera::object();
    camera.moveBy(0, onshakecam == 1 ? -0.005f : 0.005f);
    if (!due(shaketime, shaketimetemp)) return;
    if (--onshakecam == -1) camera.setY(0);
}

}  // namespace battle
