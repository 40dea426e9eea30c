#include "game/battle/vorl/omnipotentbeam.h"

#include "game/battle/vorl/strikes.h"

namespace battle {

COMPONENT(omnipotentbeam);

void omnipotentbeam::goomnipotent(Vec3 aim) {
    mc3->setPosition(aim);
    mc1->setScaleY(0);
    every(0.01f, [this] { step(thunder ? 20 : 10); });
}

void omnipotentbeam::step(int steps) {
    if (++stepsDone > steps) {
        if ((object.opacity -= 0.03f) <= 0) object.destroy();
        return;
    }
    const float reached = mc3->localPosition().y * stepsDone / steps;
    mc1->setScaleY(-reached / mc1->sprite().height());
    mc2->setLocalPosition({0, reached});
    if (stepsDone == steps) battle->strikes.createomnipotentsplash(mc3->position(), thunder, damage);
}

}  // namespace battle
