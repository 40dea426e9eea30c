#include "game/battle/vorl/nebular/holeinspacescript.h"

#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/shots/hitcolliderscript.h"

namespace battle {

namespace {

const Template fxholeinspacemissile{"fxholeinspacemissile"};

enum Look { gaping = 1, closing, closed };
constexpr int pulseSound = 109;

float toEitherSide() {
    const float distance = thousandths(500, 1999);
    return Random::half() ? distance : -distance;
}

void createholeinspacemissile(int yetu, Vec3 posfinal) {
    for (; yetu > 0; --yetu) {
        const Vec3 from = posfinal + Vec3{toEitherSide(), toEitherSide()};
        Object& star = spawn(fxholeinspacemissile, from);
        star.setState(Random::below(3));
        star.setRotation(askangle(from, posfinal));
        missilescript& mover = star.get<missilescript>();
        mover.aim(from, posfinal, hundredths(6, 8));
        mover.gotimer();
    }
}

}  // namespace

COMPONENT(holeinspacescript);

void holeinspacescript::goholeinspace(float duration) {
    holeinspaceduration = duration;
    every(frameSeconds, [this] { step(); });
}

void holeinspacescript::step() {
    if (mc1->state() == closed) return object.destroy();
    battle->march.takeAlong(object);
    if (due(holeinspacetick, 0.5f)) pulse();
    if (runsOut(holeinspaceduration) && mc1->state() == gaping) mc1->setState(closing);
}

void holeinspacescript::pulse() {
    hitcolliderscript& attack = object.get<hitcolliderscript>();
    const bool opens = !object.collider().enabled();
    attack.setTouching(opens);
    if (!opens) return attack.targethit.clear();
    battle->sounds.channelthisaudio(pulseSound);
    createholeinspacemissile(ceilwhole(10.f / Effects::quality()), object.position());
}

CONTENT_CHECK(holeCloses) {
    const Data hole = Template::named("fxholeinspace").data(), look = Check::part(hole, "mc1");
    if (look["state"].whole(0) != gaping || look["states"][numText(closing)]["next"].whole(0) != closed)
        check.complain(look["states"],
                       "the hole's mc1 must begin in state 1 and go from 2 to 3, or the hole would never end");
}

}  // namespace battle
