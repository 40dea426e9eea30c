// Acid Blobs, Maternal Instinct, the two evolutions and Ground Waves.
#include "game/state/skills.h"

#include "game/battle/effects/amount.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/lists.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/escort.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/nullisar/brood.h"
#include "game/battle/vorl/nullisar/nullisar.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/volleys.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"
#include "game/ui/parentscript.h"

namespace battle {

using state::splashscript;
using ui::parentscript;

namespace {

using enum Nullisar::Skin;

const TemplateList fxultraistwave{"fxultraistwavelist"};

enum Sound { blobSound = 100, screamSound = 119, callSound = 124 };
enum Quest { acidQuest = 58, instinctQuest, paracopteraQuest, paracoxodonQuest, wavesQuest };
constexpr int slamming = 2;  // the body's state
constexpr int freeFlyers = 3, mostUncounted = 9;
constexpr float secondsBetweenBlobs = 0.1f, secondsBetweenWaves = 0.5f, waveSeconds = 0.5f;

// Each blob of a volley is thrown further than the last.
void launchAcidBlob() {
    battle->sounds.channelthisaudio(blobSound);
    Object& blob = spawn(Lists::fxacidbloblist[Played::skin()], Nullisar::ripeEgg());
    hitcolliderscript& attack = blob.get<hitcolliderscript>();
    attack.burndamage = ceilwhole(Played::skill2(Nullisar::acidSlot));
    attack.goacidblobtimer(
        ceilwhole(battle->skills.skillDamage(attack.burndamage + ceilwhole(Played::skinValue(lime)))));
    blob.body().velocity = {4.f + 2 * battle->volleys.fireballindex++ + battle->march.rideSpeed(),
                            thousandths(1000, 2499)};
}

void hatchFreeFlyers() {
    if (battle->crowd.summonlist.size() - Escort::counted() > mostUncounted) return;
    const List<Obj> eggs = nullisarrig::worn().mceggmader->children();
    for (int i = 0; i < freeFlyers; ++i) Brood::spawnparachere(Random::pick(eggs)->position(), "paracoptera", false);
}

// Both evolutions go by Paracoptera's level, which is 0 while that skill is locked.
int evolutionsPerCast() {
    const int level = std::max(0, Played::skillLevel(Nullisar::paracopteraSlot));
    return ceilwhole(splashscript::skills.skillnumba[Vorl::nullisar][Nullisar::paracopteraSlot][level]);
}

void sendWave() {
    vorlscript& vorl = theVorl();
    if (Played::wears(mint)) {
        Health::sparkle("green");
        battle->health.kurangihpvorl(ceilwhole(Played::skinValue(mint)));
    }
    battle->sounds.channelthisaudio(screamSound);
    vorl.mcparent->setState(slamming);
    vorl.mchead->setState(Nullisar::mouthOpen);
    const int damage = ceilwhole(battle->skills.skillDamage(ceilwhole(Played::skill(Nullisar::wavesSlot))));
    spawn(fxultraistwave[Played::skin()], vorl.mcmouthpoint->position())
        .get<hitcolliderscript>()
        .godoomterrawave(damage, waveSeconds, 1);
}

}  // namespace

void Nullisar::goskillacidblob() {
    battle->feats.cekquest(acidQuest, 1);
    battle->volleys.fireballindex = 0;
    if (Played::mastered(acidSlot)) hatchFreeFlyers();
    const int blobs = splashscript::tuning.acidblobamount * (Played::wears(swamp) ? 2 : 1);
    battle->volleys.skilltimer(secondsBetweenBlobs, "acidblob", blobs, [](int left) {
        if (left >= 1) launchAcidBlob();
        return left >= 1;
    });
}

void Nullisar::goskillmaternalinstinct() {
    battle->sounds.channelthisaudio(callSound);
    battle->feats.cekquest(instinctQuest, 1);
    paracskillduration = Played::skill(instinctSlot);
    theVorl().mchead->part("mcglow")->show();
    if (Played::mastered(instinctSlot))
        for (const Obj& ally : battle->crowd.summonlist) ally->get<humanscript>().invulnerable = true;
    battle->skills.activatecircle(instinctSlot);
}

void Nullisar::wearOutInstinct() {
    if (Holds::wearsOff(paracskillduration)) theVorl().mchead->part("mcglow")->hide();
}

void Nullisar::goskillsummonparacoptera(const std::string& tipe) {
    battle->feats.cekquest(tipe == "paracoptera" ? paracopteraQuest : paracoxodonQuest, 1);
    for (int left = evolutionsPerCast(); left > 0; --left)
        if (humanscript* parac = Brood::firstParac()) Brood::evolve(*parac, tipe);
}

void Nullisar::goskillultraist() {
    battle->feats.cekquest(wavesQuest, 1);
    battle->holds.enterPose(wavesSlot, -1);  // its waves end it
    ultraisttimes = ceilwhole(Played::skill2(wavesSlot));
    if (Played::mastered(wavesSlot)) battle->health.vorlraininvulnerable = true;
    nullisarultraistnow();
}

// A kick plays the body's clips three times as fast.
void Nullisar::cekultraistcontinue() {
    if (nextWave.running() && !battle->walking.kicked()) nullisarultraistnow();
}

void Nullisar::nullisarultraistnow() {
    if (ultraisttimes <= 0) {
        stopWaves();
        battle->holds.vorlwaitskillno = -1;
        theVorl().goidle();
        return battle->holds.walkOn();
    }
    --ultraisttimes;
    sendWave();
    // The slam's clip calls the next one. This does when something has put the body into another state.
    nextWave.stop();
    nextWave = after(secondsBetweenWaves + 2 * frameSeconds, [this] {
        theVorl().mcparent->animator().restart();
        nullisarultraistnow();
    });
}

void Nullisar::stopWaves() {
    nextWave.stop();
    battle->health.vorlraininvulnerable = false;
    if (std::exchange(ultraisttimes, -1) != -1 && !tongueIsOut()) theVorl().mchead->setState(gulping);
}

RELAY(parentscript, cekultraistcontinue) {
    if (battle) room<Nullisar>().cekultraistcontinue();
}

}  // namespace battle
