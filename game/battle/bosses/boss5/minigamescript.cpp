#include "game/battle/bosses/boss5/minigamescript.h"

#include "game/battle/bosses/bar.h"
#include "game/battle/bosses/boss5/shootinggame.h"
#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"

namespace battle {
namespace {

constexpr int bombHealth = 600, damageToBomb = 60, damageToBoss = 100, hitSound = 17;
constexpr float growth = 0.0075f, burstScale = 3, shrinking = 0.0175f, lastScale = 0.05f;

}  // namespace

void minigamescript::gobomb() {
    hp = bombHealth;
    every(frameSeconds, [this] { grow(); });
}

void minigamescript::gostart(state::Flight spde) {
    isBullet = true;
    spd = spde;
    const float stepsAcross = (View::right() - View::left()) / std::max(std::abs(spd.x), std::abs(spd.y));
    object.setScale(std::max(object.scale().x, lastScale + stepsAcross * shrinking));
    every(frameSeconds, [this] { fly(); });
}

void minigamescript::grow() {
    const float scale = object.scale().x + growth;
    object.setScale(scale);
    object.setOrder(ceilwhole(scale));
    if (scale < burstScale) return;
    explode();
    room<ShootingGame>().minigamehitted();
}

void minigamescript::explode() {
    battle->effects.createminigamebombexplosion(object);
    object.destroy();
}

void minigamescript::fly() {
    object.moveBy(spd.x, spd.y);
    object.setScale(object.scale().x - shrinking);
    if (object.scale().x <= lastScale) object.destroy();
}

void minigamescript::entered(Object& other) {
    if (!isBullet || battle->defeat.bossdefeated) return;
    battle->sounds.channelthisaudio(hitSound);
    battle->effects.createminigamesplash(object.position());
    if (auto* bomb = other.find<minigamescript>()) hitBomb(*bomb);
    else hitChair();
}

void minigamescript::hitChair() {
    buildingscript& boss = battle->fight.boss();
    boss.hp -= damageToBoss;
    battle->bossbar.adjustbosshp();
    if (boss.hp < 1) battle->defeat.bossdead();
}

void minigamescript::hitBomb(minigamescript& bomb) {
    object.destroy();
    if ((bomb.hp -= damageToBomb) < 1) bomb.explode();
}

COMPONENT(minigamescript);

}  // namespace battle
