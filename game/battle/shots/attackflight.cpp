// The three flights of an attack object: along the ground, straight, and on an arc.
#include "game/battle/effects/effects.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"

namespace battle {
namespace {

constexpr float lostBeyond = 3;  // units under the screen, where nothing comes back from

// It thins out with the effect quality.
void drawTrail(hitcolliderscript& shot) {
    const AttackKind& kind = shot.kind();
    if (kind.trailEvery > 0 && due(shot.fireballsparkletimer, kind.trailEvery * Effects::quality()))
        kind.trail.run(shot, shot.object);
}

bool lostBelow(const Object& shot) { return shot.y() < Camera::view().bottom - lostBeyond; }

void rollOn(hitcolliderscript& wave) {
    wave.weaken(0.01f);
    wave.moveOn();
}
const AttackKind::Entry waveEntry{"doomterrawave", [](AttackKind& wave) { wave.step = rollOn; }};

}  // namespace

void hitcolliderscript::moveOn() {
    if (flight == Flight::ground) return object.moveBy(spdx * 0.15f, 0);
    if (flight == Flight::straight || tipemovement == 0) return object.moveBy(spdx, spdy);
    object.moveBy(spdx * 0.5f, spdy * 0.5f);
    spdy -= gravity * 0.5f;
}

void hitcolliderscript::comeDown(float x) {
    object.moveTo(x, View::top() - 0.1f);
    object.setRotation(180);
    spdy = -spdy;
}

void hitcolliderscript::weaken(float fading) {
    damage -= 0.01f * damagetemp;
    if (damage < 0.1f * damagetemp) damage = ceilwhole(0.1f * damagetemp);
    if (object.hasSprite()) object.sprite().color.a = std::max(0.f, object.sprite().color.a - fading);
}

void hitcolliderscript::groundwavetimer() {
    kind().step(*this);
    if (runsOut(selama)) return object.destroy();
    drawTrail(*this);
    if (object.x() > View::fog() || object.x() < View::left()) object.destroy();
}

void hitcolliderscript::fireballtimer() {
    const AttackKind& kind = this->kind();
    drawTrail(*this);
    kind.step(*this);
    if (alive() && kind.end && runsOut(selama)) kind.end(*this);
    if (!alive()) return;

    const Box view = Camera::view();
    const Vec3 at = object.position();
    const bool inside = at.x > view.left && at.x < view.right && (at.y < view.top || kind.skyborne);
    if (!inside || lostBelow(object)) kind.edge(*this);
}

void hitcolliderscript::buildingfireballtimer() {
    const AttackKind& kind = this->kind();
    kind.step(*this);
    if (!alive()) return;

    const Box view = Camera::view();
    const Vec3 at = object.position();
    const bool inside = at.x > view.left && at.x < view.right && at.y > view.bottom && at.y < view.top;
    if (!inside && !passesEdges) kind.edge(*this);
    if (!alive()) return;

    const bool over = runsOut(selama);
    if (over && kind.end) return kind.end(*this);
    // A shot that may leave the screen and has missed the street would fall for a quarter of an hour.
    if (over || lostBelow(object)) return object.destroy();

    if (--particletime > 0) return;
    particletime = Effects::quality();
    kind.trail.run(*this, object);
}

}  // namespace battle
