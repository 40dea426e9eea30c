#include "game/battle/loop/view.h"

namespace battle {

void View::gocamshake() {
    onshakecam = 1;
    shaketime = shaketimetemp;
}

void View::shakeStep() {
    if (onshakecam == -1) return;
    Object& camera = Camera::object();
    camera.moveBy(0, onshakecam == 1 ? -0.005f : 0.005f);
    shaketime -= frameSeconds;
    if (shaketime > 0) return;
    shaketime = shaketimetemp;
    if (--onshakecam == -1) camera.setY(0);
}

}  // namespace battle
