#include "game/battle/cityobjects/burdscript.h"

#include "game/battle/effects/amount.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"

namespace battle {

COMPONENT(burdscript);

static constexpr int flutterSound = 16;
static constexpr float shyDistance = 5;

void burdscript::start() {
    spd = thousandths(15, 24);
    determinebeha();
    every(frameSeconds, [this] { step(); });
}

void burdscript::determinebeha() {
    if (Random::half()) turn();
    beha = Random::half() ? "walk" : "idle";
    object.setState(beha == "walk" ? 2 : 1);
    behatime = Random::between(1, 2);
}

void burdscript::step() {
    if (!battle) return;
    if (beha == "fly") {
        // One that a fast vorl keeps up with would never reach the right edge, and flutter for good.
        if (object.x() > View::right() + 1 || object.y() > View::top() + 1) return object.destroy();
        object.moveBy(spd, 0.025f);
    } else {
        if (beha == "walk") object.moveBy(facesLeft() ? -0.001f : 0.001f, 0);
        if (runsOut(behatime)) determinebeha();
    }
    if (battle->mcvorl->x() >= object.x() - shyDistance) megofly();
}

void burdscript::megofly() {
    battle->sounds.channelthisaudio(flutterSound);
    if (beha == "fly") return;
    beha = "fly";
    object.setState(1);
    mc1->setSortingLayer("vorl horn");
    mc1->setState(1);
    if (facesLeft()) turn();
}

}  // namespace battle
