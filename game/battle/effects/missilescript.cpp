#include "game/battle/effects/missilescript.h"

#include "game/battle/bosses/boss1/boss1attacks.h"
#include "game/battle/bosses/boss5/smallship.h"
#include "game/battle/bosses/boss6/cloudswords.h"
#include "game/battle/cityobjects/steps.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/vorl/ano/ano.h"
#include "game/battle/vorl/azurath/azurath.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/flight.h"

namespace battle {

COMPONENT(missilescript);
OPERATION(missilescript, gotimer);

missilescript::Kind missilescript::kindOf(const Object& object) {
    struct Rule {
        Word word;
        Kind kind;
    };
    static const Rule byName[] = {{Word("fxvoidrock"), Kind::voidRock},
                                  {Word("fxbatfly"), Kind::bat},
                                  {Word("fxhallokeyacquired"), Kind::key},
                                  {Word("mcboss1missilemader"), Kind::bossMissile},
                                  {Word("fxiceshardtogolemmader"), Kind::iceShard},
                                  {Word("fxblightenergy"), Kind::blightEnergy},
                                  {Word("fxerruptionmountain"), Kind::mountain},
                                  {Word("fxbossshipfarmissile"), Kind::farMissile},
                                  {Word("fxcloudparticle"), Kind::cloudParticle},
                                  {Word("fxpumpkinpaper"), Kind::pumpkinPaper}};
    // The energy's trail carries its name, and must not feed the vorl as well.
    if (object.nameHas("fxblightenergytail")) return Kind::plain;
    for (const auto& [word, kind] : byName)
        if (object.nameHas(word)) return kind;
    return Kind::plain;
}

void missilescript::gotimer() {
    kind = kindOf(object);
    if (kind == Kind::bossMissile) trailtime = trailtimetemp = 0.05f * Effects::quality();
    missilewait.stop();
    missilewait = every(frameSeconds, [this] { missiletimer(); });
}

void missilescript::drift(float stepX, float stepY, float seconds) {
    spdx = stepX;
    spdy = stepY;
    selama = seconds;
    gotimer();
}

void missilescript::aim(Vec3 from, Vec3 to, float speed) {
    const state::Flight flight = state::calculatemissilespeed(from, to, speed);
    spdx = flight.x;
    spdy = flight.y;
    selama = flight.seconds;
}

void missilescript::missiletimer() {
    if (!battle) {
        object.moveBy(spdx, spdy);
        if ((selama -= frameSeconds) <= 0) object.destroy();
        return;
    }
    if (battle->gamepause) return;
    if (kind == Kind::voidRock) {
        object.rotateBy(4);
        if (phase == 2)
            object.setScale({std::max(0.f, object.scale().x - 0.05f), std::max(0.f, object.scale().y - 0.05f)});
    }
    if (waits()) return;
    trail();
    object.moveBy(spdx, spdy);
    if (leftTheScreen()) return;
    if (kind == Kind::key && phase == 0 && object.y() > theVorl().mchead->y() + Moves::current().faceHeight) {
        phase = 1;
        spdy = 0;
        selama = 3;
    }
    if ((selama -= frameSeconds) <= 0) timeIsUp();
}

bool missilescript::waits() {
    if (delay <= 0) return false;
    if ((delay -= frameSeconds) > 0) return true;
    if (kind == Kind::voidRock && phase == 1) phase = 2;
    if (kind == Kind::bat) object.sprite().visible = true;
    return true;
}

void missilescript::trail() {
    if (kind == Kind::blightEnergy) {
        homeOnTheVorl();
    } else if (kind == Kind::bossMissile && due(trailtime, trailtimetemp)) {
        room<Boss1Attacks>().createboss1missiledusthere(object.position(), object.name());
    } else if (kind == Kind::iceShard && due(trailtime, 0.02f * Effects::quality())) {
        for (int i = 0; i < 3; ++i) battle->effects.createiceshardtogolemhere(object.position());
    }
}

void missilescript::homeOnTheVorl() {
    if (phase == 0 && object.state() == 1) {
        object.setParent(*theVorl().mcparent);
        aim(mc1->position(), theVorl().mchead->position(), 0.08f);
        phase = 1;
        lastpos = object.position();
    }
    if (phase != 1) return;
    if (due(trailtime, 0.02f)) battle->effects.createblightenergytail(mc1->position(), lastpos);
    if (due(lastposcd, 0.1f)) lastpos = mc1->position();
}

// True when that has ended this flight.
bool missilescript::leftTheScreen() {
    const Box view = Camera::view();
    const Vec3 at = object.position();
    const bool above = at.y > view.top + 1, below = at.y < view.bottom - 1;
    if (above && kind == Kind::cloudParticle) {
        CloudSwords::resetcloudparticlepos(object);
        return true;
    }
    if (above && kind == Kind::mountain) Doomterra::createerruptionmeteor();
    if (above && kind == Kind::farMissile) room<SmallShip>().createbossshipfunnelshot();

    const bool endsAbove = kind == Kind::mountain || kind == Kind::farMissile || kind == Kind::bat || kind == Kind::key;
    const bool gone = at.x < view.left - 1 || (at.x > view.right + 1 && kind != Kind::bat) || (above && endsAbove) ||
                      (below && kind == Kind::pumpkinPaper);
    if (gone) object.destroy();
    return gone;
}

void missilescript::timeIsUp() {
    switch (kind) {
        case Kind::key:
            if (phase != 1) return missilewait.stop();
            spdy = 0.06f;
            selama = 9999;
            return;
        case Kind::cloudParticle: return missilewait.stop();
        case Kind::voidRock:
            if (phase == 1) return missilewait.stop();
            if (phase == 2 || !objvoid) break;
            phase = 1;
            delay = hundredths(50, 74);
            return aim(object.position(), objvoid->position(), 0.1f);
        case Kind::blightEnergy:
            Ano::govasheerafrenzy();
            theVorl().gochomp2();
            break;
        case Kind::bossMissile:
            room<Boss1Attacks>().createboss1missilepophere(object.position());
            room<Boss1Attacks>().createboss1missilehere(object.position(), boss1missileke);
            break;
        case Kind::iceShard: Azurath::createningenhere(object.position()); break;
        default: break;
    }
    object.destroy();
}

}  // namespace battle
