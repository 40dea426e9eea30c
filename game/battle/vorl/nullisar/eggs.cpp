// The clutch on Nullisar's back shows her rage, an egg a point, as far as there are places.
#include "game/battle/effects/amount.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/presses.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/vorlspawn.h"
#include "game/battle/units/escort.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/nullisar/brood.h"
#include "game/battle/vorl/nullisar/nullisar.h"
#include "game/battle/vorl/skills.h"

namespace battle {
namespace {

enum Egg { empty, laid, ripe, bursting };
constexpr int hatchSound = 100;
constexpr float heldHatchSeconds = 0.1f;

const std::vector<Object*>& clutch() { return nullisarrig::worn().mceggmader->inside(); }

// Turns at most `count` shown eggs from one state into another; returns how many it still owes.
int turn(int count, Egg from, Egg to) {
    for (Object* egg : clutch()) {
        if (count <= 0) break;
        if (!egg->activeSelf() || egg->state() != from) continue;
        egg->animator().speed = 1;
        egg->setState(to);
        --count;
    }
    return count;
}

}  // namespace

void Nullisar::showClutch() {
    int place = 0;
    for (Object* egg : clutch()) egg->setActive(place++ < battle->skills.vorlragetemp);
    nullisarspawnegg();
}

void Nullisar::nullisarspawnegg() {
    int missing = ceilwhole(battle->skills.vorlrage);
    for (const Object* egg : clutch()) missing -= egg->activeSelf() && (egg->state() == laid || egg->state() == ripe);
    turn(missing, empty, laid);
}

void Nullisar::burstEggs(int count) { turn(turn(count, ripe, bursting), laid, bursting); }

Vec3 Nullisar::ripeEgg() {
    for (const Object* egg : clutch())
        if (egg->active() && egg->state() == ripe) return egg->position();
    return nullisarrig::worn().mceggmader->position();
}

void Nullisar::spawnparac() {
    if (battle->skills.vorlrage < 1) return battle->hud.showvorlbaloontext();
    if (Escort::counted() >= battle->vorlspawn.paracmax) return;
    const Vec3 egg = ripeEgg();
    battle->sounds.channelthisaudio(hatchSound);
    battle->attacks.spend(1);
    Brood::spawnparachere(egg, "parac", true);
}

void Nullisar::hatchWhileHeld() {
    Presses& presses = battle->presses;
    if (!presses.spawnparaconhold || battle->cinematicmode || battle->health.vorldead) return;
    if (due(presses.spawnparaconholdtime, heldHatchSeconds)) spawnparac();
}

// Each egg twitches at its own pace.
ON_ENTER(eggready) {
    object.setState(ripe);
    object.animator().speed = hundredths(20, 99);
}

}  // namespace battle
