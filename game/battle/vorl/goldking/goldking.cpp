#include "game/battle/vorl/goldking/goldking.h"

#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/angles.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/presses.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/tick.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/goldking/endings.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/flight.h"
#include "game/state/skinlooks.h"

namespace battle {

using state::splashscript;

namespace {

const Template fxkingpunch{"fxkingpunch"}, fxkingwavepunch{"fxkingwavepunch"}, fxgoldpunchline{"fxgoldpunchline"};
const Template fxmoonspearmissile{"fxmoonspearmissile"}, colliderhitgoldspear{"colliderhitgoldspear"};

enum Mutation { pillars = 3, durability = 4, richHealth = 5, income = 9, wavePunch = 10 };
enum Skin { lastingSpearSkin = 1, flailSkin = 5, healingWaveSkin = 6, regenSkin = 8 };
enum Sound { shotSound = 6, punchSound = 7, bounceSound = 172, wavePunchSound = 175, spearSound = 177 };

constexpr int resting = 0, striking = 1;
constexpr int skinFlailDamage = 50, streaks = 15;
constexpr float spearSpeed = 0.2f, waveLength = 6, waveOffset = 2;

Goldking& self() { return room<Goldking>(); }

void regrowSpears() {
    vorlscript& vorl = theVorl();
    const int growth = ceilwhole(std::max(battle->countdowns.moonspearregen * vorl.lazerdurabilitytemp, 1.f));
    vorl.lazerdurability = std::min(vorl.lazerdurability + growth, vorl.lazerdurabilitytemp);
    Goldking::recheckpillar();
}

void creategoldkingpunchwave(Vec3 pos) {
    for (int left = ceilwhole(float{streaks} / Effects::quality()); left > 0; --left) {
        const Vec3 at = pos + Vec3{Random::range(-500, 3000) / 1000.f, Random::range(-1500, 500) / 1000.f};
        Object& streak = spawn(fxgoldpunchline, at);
        if (Random::below(2) == 1 && streak.hasSprite()) streak.sprite().lit = true;
        missilescript& mover = streak.get<missilescript>();
        mover.spdy = 0;
        mover.spdx = Random::range(120, 140) / 1000.f;
        mover.selama = Random::range(300, 500) / 1000.f;
        mover.gotimer();
    }
}

void endMidas(int slot) {
    if (slot != Goldking::midasSlot) return;
    theVorl().goidle();
    theVorl().mchand2->setState(resting);
    theVorl().gobreathopen();
    battle->holds.walkOn();
}

void endSkills() {
    battle->holds.goldkinglazerduration = battle->holds.goldkingflailduration = -1;
    Goldking::stopLasers();
    theVorl().mchand2->setState(resting);
    for (const Obj& flail : std::exchange(theVorl().mcgoldkingflaillist, {}))
        if (flail) flail->destroy();
}

void fill(Moves& moves) {
    moves.fights = true;
    moves.melee = [](float damage) { self().punch(damage); };
    moves.ranged = [](Vec3 pos, int) { Goldking::throwSpear(pos); };
    moves.takeShot = [] {
        const float left = theVorl().lazerdurability;
        return Presses::touchLayout() ? left >= battle->attacks.goldkinglazercost : left > 0;
    };
    moves.skills[Goldking::fistSlot].use = Goldking::goskillgoldfist;
    moves.skills[Goldking::midasSlot].use = Goldking::gomidas;
    moves.skills[Goldking::midasSlot].gate = Moves::buildingInSight;
    moves.skills[Goldking::chestSlot].use = Goldking::goskillgoldchest;
    moves.skills[Goldking::laserSlot].use = Goldking::gogoldkinglazer;
    moves.skills[Goldking::laserSlot].timeLeft = [] { return battle->holds.goldkinglazerduration; };
    moves.skills[Goldking::flailSlot].use = [] { self().gogoldflail(); };
    moves.skills[Goldking::flailSlot].timeLeft = [] { return battle->holds.goldkingflailduration; };
    moves.regainsRage = [] { return Played::owns(income); };
    moves.rageRegen = [] {
        return Played::decoration(2) + Played::decoration(6) + Played::decoration(7) + Played::mutation(income);
    };
    moves.eachSecond = regrowSpears;
    moves.healthRegen = [] {
        return battle->skills.vorlrage * Played::mutation(richHealth) + Played::decoration(4) +
               Played::skinValue(regenSkin);
    };
    moves.clock = [] {
        if (Holds::runsOut(battle->holds.goldkingflailduration)) Goldking::recallFlails();
        if (Holds::runsOut(battle->holds.goldkinglazerduration)) Goldking::stopLasers();
    };
    moves.endHold = endMidas;
    moves.dressCorpse = [](Object& corpse) {
        corpse.part("mcparent")->wear(splashscript::skinlooks.goldkingparentanimator[Played::skin()]);
    };
    moves.reset = moves.died = endSkills;
}
const Moves::Entry entry{Vorl::goldking, fill};
const TickSteps steps{{"flail", [](ingamescript&) { self().recountFlails(); }}};

}  // namespace

COMPONENT(Goldking);

void Goldking::equip() {
    battle->attacks.goldkinglazercost = 1 - Played::skinValue(lastingSpearSkin) / 100;
    if (Played::wears(flailSkin)) createsologoldflail(skinFlailDamage);
    if (Played::owns(wavePunch)) goldkingwavepunch = goldkingwavepunchtemp = ceilwhole(Played::mutation2(wavePunch));
    creategolspear();
}

Vec3 Goldking::punchPoint(int hand) {
    return battle->mcvorl->part(hand == 0 ? "mcpunchpoint1" : "mcpunchpoint2")->position();
}

bool Goldking::wavePunchDue() {
    if (goldkingwavepunchtemp == -1 || --goldkingwavepunch > 0) return false;
    goldkingwavepunch = goldkingwavepunchtemp;
    return true;
}

void Goldking::punch(float damage) {
    const int hand = std::exchange(goldkingpunchphase, 1 - goldkingpunchphase);
    (hand == 0 ? theVorl().mchand : theVorl().mchand2)->setState(striking);
    const Vec3 at = punchPoint(hand);
    const bool wave = wavePunchDue();

    Object& fist = spawn(fxkingpunch, at);
    hitcolliderscript& blow = fist.get<hitcolliderscript>();
    blow.damage = ceilwhole(wave ? damage + damage * Played::mutation(wavePunch) : damage);
    blow.isaclaw = true;
    battle->attacks.spend(splashscript::handover.meleecost);
    battle->sounds.channelthisaudio(wave ? wavePunchSound : punchSound);
    if (!wave) return;

    spawn(fxkingwavepunch, at);
    creategoldkingpunchwave(at);
    fist.collider().size.x = waveLength;
    fist.collider().offset.x = waveOffset;
    if (!Played::wears(healingWaveSkin)) return;
    battle->health.kurangihpvorl(ceilwhole(Played::skinValue(healingWaveSkin)));
    Health::sparkle("green");
}

void Goldking::creategolspear() {
    vorlscript& vorl = theVorl();
    for (int i = 0; i < vorl.mcspearpillar.size(); ++i)
        vorl.mcspearpillar[i]->setActive(i < ceilwhole(Played::mutation(pillars)));
    battle->countdowns.moonspearregen = Played::mutation2(durability);
    vorl.lazerdurability = vorl.lazerdurabilitytemp = ceilwhole(Played::mutation(durability));
    recheckpillar();
}

Obj Goldking::tipOf(Object& pillar) { return pillar.childWith("mcspearpointbase"); }

// The last spear may cost more than is left.
void Goldking::recheckpillar() {
    const vorlscript& vorl = theVorl();
    const bool loaded = vorl.lazerdurability > 0;
    vorl.mclazerbar->setScaleX(loaded ? vorl.lazerdurability / vorl.lazerdurabilitytemp : 0);
    for (const Obj& pillar : vorl.mcspearpillar) tipOf(*pillar)->setActive(loaded);
}

void Goldking::throwSpear(Vec3 pos) {
    vorlscript& vorl = theVorl();
    vorl.lazerdurability -= battle->attacks.goldkinglazercost;
    battle->sounds.channelthisaudio(shotSound);
    for (const Obj& pillar : vorl.mcspearpillar)
        if (tipOf(*pillar)->active()) pillar->setState(striking);
    recheckpillar();
    if (!Played::owns(pillars)) return;

    vorl.mcgoldkinglazerball->show();
    battle->sounds.channelthisaudio(spearSound);
    const Vec3 from = vorl.mcgoldkinglazerball->position();
    Object& spear = spawn(fxmoonspearmissile, from);
    spear.setRotation(askangle(from, pos));
    hitcolliderscript& attack = spear.get<hitcolliderscript>();
    const state::Flight flight = state::calculatemissilespeed(from, pos, spearSpeed);
    attack.spdx = flight.x;
    attack.spdy = flight.y;
    attack.selama = 99999;
    attack.moonspearbounce = Played::mutationLevel(pillars) + 1;
    attack.gocasualmissile(ceilwhole(battle->attacks.attackDamage(splashscript::handover.zapdamage)), "moonspear");
}

void createmoonspearsplash(Vec3 at, int damage) {
    battle->sounds.channelthisaudio(bounceSound);
    spawn(colliderhitgoldspear, at).get<hitcolliderscript>().damage = damage;
}

}  // namespace battle
