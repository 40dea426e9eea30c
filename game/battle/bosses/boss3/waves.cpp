// The archmage's waves with their rune stones, and his army.
#include "game/battle/units/waves.h"
#include "game/battle/setup/kindnames.h"

#include "game/battle/bosses/boss3/boss3.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/pools.h"
#include "game/battle/shots/bulletscript.h"

namespace battle {
namespace {

const Template mcboss3rock{"mcboss3rock"}, mcrockdustgenerator{"mcrockdustgenerator"};
const Template fxboss1kick2{"fxboss1kick2"}, fxboss3wave{"fxboss3wave"};

enum Sound { pushSound = 131, gustSound = 67 };
enum RockState { standing, rising };
enum Gate { gateOpens = 1, gateCloses };
constexpr int rocks = 3, rockHealth = 400, kickDamage = 60, wavesInAMove = 10;
constexpr float rockSpacing = 1.5f, rockFoot = 0.8f, rockCore = 0.3f, waveStep = 0.08f, strokeSeconds = 0.1f;

void createboss3pushbackwave(Vec3 pos) { spawn(fxboss3wave, pos).get<bulletscript>().spdx = -waveStep; }

void createboss3rockdustgenerator(Vec3 pos) { spawn(mcrockdustgenerator, pos); }

void setStanding(Object& rock, bool stands) {
    rock.sprite().visible = stands;
    rock.collider().setEnabled(stands);
}

void sink(Object& rock) {
    rock.setState(standing);
    rock.hide();
    battle->pools.buildinglist.remove(rock);
}

void raise(Object& rock) {
    buildingscript& stone = rock.get<buildingscript>();
    rock.show();
    stone.makedefault();
    stone.hp = stone.hptemp;
    setStanding(rock, false);
    rock.setState(rising);
    createboss3rockdustgenerator(rock.position() - Vec3{0, rockFoot});
    battle->pools.buildinglist.add(rock);
}

}  // namespace

void Boss3::makeRocks() {
    for (int i = 1; i <= rocks; ++i) {
        Object& rock = spawn(mcboss3rock, {object.x() - i * rockSpacing, battle->mcvorl->y()});
        buildingscript& stone = rock.get<buildingscript>();
        stone.hp = stone.hptemp = rockHealth;
        stone.buildingwatervapor = 2;
        stone.buildingno = body().buildingno + i;
        stone.measure();
        sortthis(rock);
        stone.getdefault();
        rock.hide();
        boss3rocklist.add(rock);
    }
}

void Boss3::beginWaves() {
    turnTo("boss3wavenow");
    boss1counter = wavesInAMove;
    object.setState(casting);
    strike(fxboss1kick2, kickDamage);
    for (const int sound : {pushSound, gustSound}) battle->sounds.channelthisaudio(sound);
    raiseRocks();
}

void Boss3::raiseRocks() {
    for (const Obj& rock : boss3rocklist) {
        if (rock->get<buildingscript>().hp < 1) sink(*rock);
        if (!rock->activeSelf()) raise(*rock);
    }
}

void Boss3::sinkRocks() {
    for (const Obj& rock : boss3rocklist) sink(*rock);
}

// A vorl that is being pushed takes no notice of what it touches, and would afterwards walk through it.
void Boss3::stopVorlAtRocks() {
    Walking& walking = battle->walking;
    if (walking.cantwalk || walking.kicked()) return;
    const float front = battle->mcvorl->part("mcvorlbodyblocker")->collider().bounds().right;
    for (const Obj& rock : boss3rocklist)
        if (rock->active() && rock->collider().enabled() && std::abs(rock->x() - front) < rockCore)
            walking.cekvorlbodyblocked(*rock);
}

void Boss3::nextWave() {
    boss1time = strokeSeconds;
    createboss3pushbackwave(body().mcgun->position());
    if (--boss1counter < 1) rest();
}

void Boss3::planArmy() {
    List<int> kinds{UnitKind::swordKnight, UnitKind::bowKnight};
    if (below(40)) kinds.add(UnitKind::smallZeppelin);
    else if (below(65)) kinds.insert(kinds.end(), {UnitKind::ramKnight, UnitKind::mountedKnight});
    for (int left = std::max(5, tenthsLost()); left > 0; --left) boss1spawnlist.add(Random::pick(kinds));
    boss1spawnlist.add(UnitKind::foodWagon);
    objroad->part("mcboss3building")->setState(gateOpens);
    object.setState(casting);
    turnTo("boss3summonarmynow");
}

bool Boss3::summonNext() {
    boss1time = strokeSeconds;
    const int kind = boss1spawnlist[0];
    boss1spawnlist.removeAt(0);
    battle->waves.spawnsoldierforboss1(kind);
    return boss1spawnlist.empty();
}

void Boss3::nextKnight() {
    if (!summonNext()) return;
    objroad->part("mcboss3building")->setState(gateCloses);
    rest();
}

RELAY(buildingscript, boss3rockdone) { setStanding(self.object, true); }

}  // namespace battle
