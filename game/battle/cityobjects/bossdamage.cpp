// What a hit on a boss, or on one of its parts, does to the fight.
#include "game/battle/bosses/bar.h"
#include "game/battle/bosses/boss5/boss5.h"
#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/puzzle.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/setup/setup.h"

namespace battle {

namespace {

buildingscript& theBoss() { return battle->fight.mcboss->get<buildingscript>(); }

bool below(int hp, int percent, const buildingscript& of) { return 100L * hp < static_cast<long>(percent) * of.hptemp; }

void passOn(buildingscript& part, int damage) {
    buildingscript& boss = theBoss();
    if (boss.hp < 1) return;
    boss.hp -= damage;
    battle->bossbar.adjustbosshp();
    if (boss.hp < 1) battle->defeat.bossdead();
    else BossRow::current().partStruck(part);
}

void hurtWeakPoint(buildingscript& part, int damage) {
    if (currentStage() == Stage::neonHarbor) {
        buildingscript& boss = theBoss();
        if (part.object.nameHas("mcweakpoint1")) boss.mcweakpointanimation[0]->setState(1);
        if (part.object.nameHas("mcweakpoint2")) boss.mcweakpointanimation[1]->setState(1);
        if (part.hp < part.hptemp - 2000 && boss.boss1beha == "opentoshoot") Boss5::boss5goforward();
    }
    passOn(part, damage);
}

// Each part of the ship has its own five flags, and a hit uses one while the ship is healthy enough.
void hurtShipPart(buildingscript& part, int damage) {
    constexpr std::array marks{90, 70, 50, 30, 20};
    buildingscript& boss = theBoss();
    const int before = boss.hp;
    passOn(part, damage);
    for (size_t i = 0; i < marks.size(); ++i) {
        if (part.ultiper[i] || below(before, marks[i], boss)) continue;
        part.ultiper[i] = 1;
        boss.boss1goultimate = true;
        return;
    }
}

}  // namespace

void BossRow::armAtMarks(buildingscript& boss, int damage) {
    for (const int mark : {95, 50, 25})
        if (!below(boss.hp + damage, mark, boss) && below(boss.hp, mark, boss)) boss.boss1goultimate = true;
}

void buildingscript::hurtBoss(int damage, Vec3 pointkuhit, Word attacker) {
    if (tipeIsOneOf({"weak point", "boss2turret", "boss2crate"})) return hurtWeakPoint(*this, damage);
    if (tipeIsOneOf({"boss5turret", "boss5exhaust"})) return hurtShipPart(*this, damage);
    if (tipe != "boss") return;
    if (attacker.has("fxclaw") || attacker.has("fxtreestomp")) battle->puzzle.createclawtorobot(pointkuhit);
    if (const Obj flinch = object.part("mcflinch")) flinch->setState(1);
    boss1treshold -= damage;
    BossRow::current().struck(*this, damage);
    battle->bossbar.adjustbosshp();
}

}  // namespace battle
