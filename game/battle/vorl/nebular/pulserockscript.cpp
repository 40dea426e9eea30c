#include "game/battle/vorl/nebular/pulserockscript.h"

#include "game/battle/effects/effects.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/shots/hitcolliderscript.h"

namespace battle {

namespace {

const Template fxpulserockshadow{"fxpulserockshadow"};

constexpr int leavingSound = 111, looks = 5;
constexpr float nearOrbit = 1, farOrbit = 7, flightStep = 0.04f, secondsOfRest = 5;

}  // namespace

COMPONENT(pulserockscript);

void pulserockscript::pulserockgo(int damage) {
    mc1->setState(Random::below(looks));
    mc1->get<hitcolliderscript>().damage = damage;
    mc1->part("mcspikes")->setActive(damage > 0);
    every(frameSeconds, [this] { step(); });
}

void pulserockscript::step() {
    if (battle->cinematicmode) return;
    object.rotateBy(pulserockphase == circling ? 1 : 3);
    const bool flies = pulserockphase == leaving || pulserockphase == returning;
    if (flies && due(pulserockshadowtime, 0.01f * Effects::quality())) spawn(fxpulserockshadow, mcstone->position());

    Vec3 place = mc1->localPosition();
    place.x = std::min(nextRadius(place.x), farOrbit);
    mc1->setLocalPosition(place);
}

float pulserockscript::nextRadius(float radius) {
    hitcolliderscript& rock = mc1->get<hitcolliderscript>();
    switch (pulserockphase) {
        case rising:
            if ((radius += 0.01f) < nearOrbit) return radius;
            break;
        case circling:
            if (rock.damage <= 0 || !runsOut(pulserocktime)) return radius;
            battle->sounds.channelthisaudio(leavingSound);
            pulserockphase = leaving;
            rock.targethit.clear();
            rock.setTouching(true);
            return radius;
        case leaving:
            if ((radius += flightStep) >= farOrbit) pulserockphase = returning;
            return radius;
        case returning:
            if ((radius -= flightStep) > nearOrbit) return radius;
            break;
    }
    settle();
    return nearOrbit;
}

void pulserockscript::settle() {
    pulserockphase = circling;
    pulserocktime = secondsOfRest;
    mc1->get<hitcolliderscript>().setTouching(false);
}

}  // namespace battle
