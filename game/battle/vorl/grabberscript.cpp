#include "game/battle/vorl/grabberscript.h"

#include "game/battle/loop/angles.h"
#include "game/battle/loop/march.h"

namespace battle {

COMPONENT(grabberscript);

void grabberscript::govetteristusk(Vec3 aim, int steps, Action arrived, Action home) {
    go(aim, steps, steps, std::move(arrived), std::move(home));
}

void grabberscript::govetterissnap(Object& human, int stepsOut, int stepsBack, Action home) {
    enum { gaping = 1, holding };
    mchuman = human;
    mctip->setState(gaping);
    human.collider().setEnabled(false);
    if (human.hasBody()) human.body().setSimulated(false);
    const auto seize = [this] {
        mctip->setState(holding);
        if (!mchuman) return;
        mchuman->setParent(*mctip);
        mchuman->setSortingLayer("before faces");
    };
    go(human.position() + Vec3{0, human.sprite().height() / 2}, stepsOut, stepsBack, seize, std::move(home));
}

void grabberscript::go(Vec3 aim, int stepsOut, int stepsBack, Action arrived, Action home) {
    reach(aim, 0);
    every(frameSeconds, [=, this, step = 0]() mutable {
        if (!mchuman) aim.x += battle->march.rideSpeed() * frameSeconds;  // its target rides on, but nobody who is held
        const float back = ++step - stepsOut;
        reach(aim, back <= 0 ? 1 + back / stepsOut : 1 - back / stepsBack);
        if (back == 0) arrived();
        if (back < stepsBack) return;
        object.destroy();
        home();
    });
}

// The root rides on a walking body, so it takes aim anew each time.
void grabberscript::reach(Vec3 aim, float share) {
    object.setRotation(askangle(object.position(), aim));
    const float length = object.toLocal(aim).x * share;
    if (mcarm) mcarm->setScaleX(length / armlength);
    mctip->setLocalPosition({length, 0});
}

}  // namespace battle
