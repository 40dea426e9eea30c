// The ship's omega blast and its sweep laser.
#include "game/battle/bosses/boss5/boss5.h"
#include "game/battle/bosses/boss5/smallship.h"
#include "game/battle/bosses/bossparts.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/shots/bulletscript.h"

namespace battle {
namespace {

enum Sound { chargeSound = 53, sweepSound = 127, blastSound = 190 };
enum CorkLook { trembling = 1, popped };
enum EmitterLook { resting, aiming };

constexpr int blastDamage = 500, sweepDamage = 1000, exhaustHealth = 3000;
constexpr int fullCore = 3, bellyPoint = 1, bubbleSizes = 2;
constexpr float blastSeconds = 5, pulseSeconds = 0.25f, soundSeconds = 0.1f, puffStep = 0.05f;

// A beam strikes each time that its box comes on.
void pulse(Object& beam) { beam.collider().setEnabled(!beam.collider().enabled()); }

void arm(Object& beam, int damage) {
    beam.get<bulletscript>().damage = damage;
    beam.collider().setEnabled(false);
}

}  // namespace

// ---- The omega blast

bool Boss5::blasting() const { return is("onblast") || body().boss1beha.starts_with("onpowerup"); }

void Boss5::beginCharge() {
    mcomegalazermader->show();
    mcomegalazerball->show();
    mcomegalazerbar->hide();
    mcomegalazerballball->setState(0);
    mcexthaust[cork]->setState(trembling);
    turnTo("onpowerup1", 0.5f);
    nyalainexhaust();
}

void Boss5::nyalainexhaust() {
    parts().open(*mcexthaust[collar], "boss5exhaust", exhaustHealth);
    mcexthaust[collar]->get<buildingscript>().sizebangunan = BuildingKind::bossTurret;
    mcexhaustmarker->show();
}

void Boss5::charge() {
    if (due(soundpowerupsmoke, soundSeconds)) battle->sounds.channelthisaudio(chargeSound);
    if (due(boss5lazersmoketime, Effects::quality() * frameSeconds)) createpowerupsmoke();
    if (!runsOut(boss1time)) return;
    const int size = mcomegalazerballball->state();
    if (size == fullCore) return beginBlast();
    mcomegalazerballball->setState(size + 1);
    turnTo("onpowerup" + numText(size + 2), 0.25f);
}

void Boss5::beginBlast() {
    mcomegalazerball->hide();
    mcomegalazerbar->show();
    arm(*mcomegalazerbar, blastDamage);
    mcexthaust[cork]->setState(popped);
    boss5lazerpulsetime = 0;
    turnTo("onblast", blastSeconds);
}

void Boss5::keepBlasting() {
    if (due(boss5lazersmoketime, Effects::quality() * frameSeconds)) createlazersmoke();
    if (due(soundpowerupsmoke, soundSeconds)) battle->sounds.channelthisaudio(blastSound);
    if (due(boss5lazerpulsetime, pulseSeconds)) pulse(*mcomegalazerbar);
    if (runsOut(boss1time)) doneomegalazer();
}

void Boss5::doneomegalazer() {
    unlistParts();
    mcexhaustmarker->hide();
    mcomegalazermader->hide();
    if (!is("onblast")) mcexthaust[cork]->setState(popped);
    waitBeforeGoing();
}

void Boss5::createpowerupsmoke() {
    const Vec3 core = mcomegalazerballball->position(),
               from = core + Vec3{hundredths(-200, -101), hundredths(-300, 299)};
    SmallShip::puff(from, core - from, puffStep).setState(Random::below(bubbleSizes));
}

void Boss5::createlazersmoke() {
    const Vec3 way{hundredths(-699, -500), hundredths(-500, 499)};
    Object& bubble = SmallShip::puff(mcomegalazerballball->position(), way, puffStep);
    bubble.setState(Random::below(bubbleSizes));
    passBehindFaces(bubble);
}

// ---- The sweep laser

void Boss5::comeToSweep() {
    flyOn();
    if (object.x() <= battle->mcvorl->x()) return;
    parts().nyalainweakpointboss5(bellyPoint);
    battle->fight.playbosssound(false);
    mcemitter->setState(aiming);
    turnTo("lazerfollowwait", 1);
}

void Boss5::followVorl() {
    room<SmallShip>().createsmallshipsmoke(false);
    object.setX(battle->mcvorl->x());
    if (!runsOut(boss1time)) return;
    boss1counter = byHealth(2, 4, 6);
    boss5lazerpulsetime = pulseSeconds;
    decideboss5lazermovement();
    mcemitter->setState(resting);
    mcshiplazermader->show();
    for (const Obj& beam : mcshiplazermader->children()) {
        beam->setY(battle->mcvorl->y());
        arm(*beam, sweepDamage);
    }
}

void Boss5::decideboss5lazermovement() {
    const bool right = is("lazerleft") || (!is("lazerright") && Random::half());
    turnTo(right ? "lazerright" : "lazerleft", Random::between(1, 2));
    turnAtTheEdges();
}

// On a very wide view the fog is its right edge: beyond that its weak point could not be hit.
void Boss5::turnAtTheEdges() {
    // No `turnTo`: the time of the sweep runs on.
    if (object.x() < View::left() + 1) body().boss1beha = "lazerright";
    if (object.x() > std::min(View::right() - 4, View::fog() - 2.6f)) body().boss1beha = "lazerleft";
}

void Boss5::sweep() {
    const bool right = is("lazerright");
    if (right) room<SmallShip>().createsmallshipsmoke(false);
    object.moveBy((right ? 0.3f : -0.3f) * rideStep(), 0);
    if (due(soundpowerupsmoke, soundSeconds)) battle->sounds.channelthisaudio(sweepSound);
    if (due(boss5lazerpulsetime, pulseSeconds))
        for (const Obj& beam : mcshiplazermader->children()) pulse(*beam);
    if (!runsOut(boss1time)) return turnAtTheEdges();
    if (--boss1counter > 0) return decideboss5lazermovement();
    mcshiplazermader->hide();
    waitBeforeGoing();
}

}  // namespace battle
