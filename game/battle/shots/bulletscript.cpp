// The flight of a shot. Its contacts are in bullethits.cpp.
#include "game/battle/shots/bulletscript.h"

#include "game/battle/effects/effects.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/flight.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

const Effect bulletdust{"bulletdust"};

constexpr int plantBombsShotDown = 11;  // among the statistics of destruction
constexpr int smoking = 3;              // a `tipemovement`

bool namedIn(const Object& object, Data words) {
    return std::ranges::any_of(words, [&](Data word) { return object.nameHas(word.text()); });
}

}  // namespace

COMPONENT(bulletscript);
OPERATION(bulletscript, destroyme);
OPERATION(bulletscript, godestroytimer);
OPERATION(bulletscript, cloudswordnow);
OPERATION(bulletscript, disarm);
RELAY(bulletscript, cloudswordbye) { self.disarm(); }

void bulletscript::start() {
    static const Data crosses = Content::table("bullets")["crosses"], trails = Content::table("bullets")["trails"];
    mayCross = {namedIn(object, crosses["left"]), namedIn(object, crosses["right"]), namedIn(object, crosses["top"]),
                namedIn(object, crosses["bottom"])};
    if (namedIn(object, trails["dust"])) {
        trailKind = Trail::dust;
    } else if (namedIn(object, trails["missile"])) {
        trailKind = Trail::missile;
        trailtime = Effects::quality();
    }
    bulletwait = every(frameSeconds, [this] { bullettimer(); });
}

void bulletscript::bullettimer() {
    if (!battle) return;
    if (holdup > 0 && !runsOut(holdup)) return;
    if (!tntsounddone && object.nameHas("fxtntmissile")) battle->sounds.channelthisaudio(25);
    tntsounddone = true;
    if (!landed) move();
    if (leftTheScreen() && !isPart()) object.destroy();
    if (alive() && !landed) trail();
}

void bulletscript::move() {
    if (tipemovement == 2) return bounce();
    if (tipemovement == 0) {
        object.moveBy(spdx, spdy);
        if (phase == 0 && object.nameHas("fxflyingplantbomb") && runsOut(selama)) home();
        return;
    }
    object.moveBy(spdx * 0.5f, spdy * 0.5f);
    spdy -= gravity * 0.5f;
    if (--selama > 0) return;
    if (tipemovement == smoking) object.destroy();
    landed = true;
}

void bulletscript::bounce() {
    const bool up = bouncephase == "up";
    object.moveBy(spdx, up ? spdy : -spdy);
    spdy *= up ? 0.95f : 1.05f;
    if (!due(bouncephaseselama, bouncephaseselamatemp)) return;
    spdy = spdytemp;
    bouncephase = up ? "down" : "up";
}

void bulletscript::home() {
    phase = 1;
    object.setState(1);
    const Object& threat = battle->targets.mintaclosestthreat(object);
    const Vec3 target = &threat == battle->mcvorl.get() ? theVorl().mchead->position() : threat.position();
    const state::Flight flight = state::calculatemissilespeed(object.position(), target, 0.035f);
    spdx = flight.x;
    spdy = flight.y;
}

bool bulletscript::leftTheScreen() const {
    const Box view = Camera::view();
    const Vec3 at = object.position();
    return (at.x >= view.right && !mayCross.right) || (at.y >= view.top && !mayCross.top) ||
           (at.x <= view.left && !mayCross.left) || (at.y <= view.bottom && !mayCross.bottom);
}

void bulletscript::trail() {
    if (trailKind == Trail::none || --trailtime > 0) return;
    trailtime = Effects::quality();
    if (trailKind == Trail::dust) bulletdust.play(object.position());
    else battle->effects.createboss1missiledusthere(object.position(), tipemovement == smoking);
}

void bulletscript::kurangihp(int loss) {
    if (!alive() || !canBeShotDown()) return;
    hp -= loss;
    if (hp > 0) return;
    if (object.nameHas("fxflyingplantbomb")) ++state::splashscript::progress.vorlstatsofdestruction[plantBombsShotDown];
    battle->effects.createbulletsparkshere(object.position(), object);
    object.destroy();
}

void bulletscript::destroyme() { object.destroy(); }

void bulletscript::godestroytimer() {
    after(0.5f, [this] { object.destroy(); });
}

void bulletscript::cloudswordnow() {
    battle->sounds.channelthisaudio(36);
    object.collider().setEnabled(true);
    if (object.hasBody()) object.body().setSimulated(true);
}

void bulletscript::disarm() {
    object.collider().setEnabled(false);
    if (object.hasBody()) object.body().setSimulated(false);
}

}  // namespace battle
