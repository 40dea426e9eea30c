// The king's lasers: two rows of pillars, and the beam that he pours from his mug.
#include "game/battle/bosses/boss6/boss6.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/bulletscript.h"

namespace battle {
namespace {

const Template fxgodlazerpillar{"fxgodlazerpillar"};

constexpr int pillars = 10, pillarDamage = 1000, beamDamage = 500, pillarFiring = 1;
constexpr float pulseSeconds = 0.25f, sweepPace = 0.75f, farthestFromTheVorl = 2;
enum Mug { tilted = 4, pouring };

}  // namespace

// ---- Pillars

// The row stops short of the edge that it runs towards: that is where to stand.
void Boss6::planPillarsFromOneSide() {
    const bool leftwards = Random::half();
    const float first = leftwards ? View::right() - 0.5f : View::left() + 0.5f;
    const float end = leftwards ? View::left() + 3 : View::right() - 3;
    boss6lazerlocation.clear();
    for (int i = 0; i < pillars; ++i) boss6lazerlocation.add(first + (end - first) / pillars * i);
}

void Boss6::planPillarsFromBothSides() {
    constexpr int pairs = pillars / 2;
    const float outermost = Camera::halfWidth() - 0.5f, spacing = (outermost - 0.5f) / pairs;
    boss6lazerlocation.clear();
    for (int i = 0; i < pairs; ++i)
        for (const int side : {-1, 1}) boss6lazerlocation.add(View::centre() + side * (outermost - spacing * i));
}

void Boss6::chargePillars() {
    fxgodlazerpillarlist.clear();
    look(charging);
    turnTo(is("preplazer1") ? "waitpreplazer1" : "waitpreplazer2", 1);
}

void Boss6::layPillars() {
    boss1time = 0.1f;
    battle->sounds.channelthisaudio(chargeSound);
    for (int left = is("waitpreplazer1") ? 1 : 2; left > 0; --left) {
        creategodlazerpillarhere(boss6lazerlocation[0]);
        boss6lazerlocation.removeAt(0);
    }
    if (boss6lazerlocation.empty()) turnTo("waitpreplazer1beforelaunch", 2);
}

void Boss6::creategodlazerpillarhere(float xe) {
    Object& pillar = spawn(fxgodlazerpillar, {xe, battle->mcvorl->y()});
    pillar.get<bulletscript>().damage = pillarDamage;
    fxgodlazerpillarlist.add(pillar);
}

void Boss6::enabledallgodlazerpillar() {
    turnTo("waitpreplazer1done", 1);
    look(firing);
    for (const Obj& pillar : fxgodlazerpillarlist) {
        if (!pillar) continue;
        pillar->collider().setEnabled(true);
        pillar->setState(pillarFiring);
    }
}

// ---- The beam

void Boss6::switchBeam(bool on) {
    for (const Obj& box : {body().mc2, body().mc3}) {
        box->collider().setEnabled(on);
        box->get<bulletscript>().damage = beamDamage;
    }
}

void Boss6::tiltMug() {
    look(charging, true);
    body().mc1->show();
    body().mc1->setState(tilted);
    turnTo("waitpreplazer3", 1);
}

void Boss6::aimMug() {
    humCharging();
    object.setX(battle->mcvorl->x());
}

void Boss6::pour() {
    switchBeam(true);
    look(firing, true);
    body().mc1->setState(pouring);
    boss1counter = 4 + 2 * band();
    boss6lazerfollow();
}

void Boss6::boss6lazerfollow() {
    bool rightwards = is("lazerleft") || (!is("lazerright") && Random::half());
    if (object.x() < View::left() + 1) rightwards = true;
    if (object.x() > View::right() - 4) rightwards = false;
    turnTo(rightwards ? "lazerright" : "lazerleft", Random::between(1, 2));
}

void Boss6::sweep() {
    humFiring();
    object.moveBy((is("lazerleft") ? -sweepPace : sweepPace) * battle->march.cameramovespd, 0);
    if (Collider& beam = body().mc2->collider(); due(boss5lazerpulsetime, pulseSeconds))
        beam.setEnabled(!beam.enabled());
    if (runsOut(boss1time)) {
        if (--boss1counter <= 0) return boss6flyback();
        boss6lazerfollow();
    }
    // No `turnTo`: the time of the sweep runs on.
    if (object.x() < View::left() + 4) body().boss1beha = "lazerright";
    if (object.x() > View::right() - 4) body().boss1beha = "lazerleft";
    if (const float vorl = battle->mcvorl->x(); std::abs(vorl - object.x()) > farthestFromTheVorl)
        flyTo("lazerreadjust", vorl, object.y());
}

}  // namespace battle
