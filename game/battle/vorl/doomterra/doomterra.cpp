#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/stats.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"

namespace battle {

// Doomterra, the vorl of the forest: its arrows, its regeneration, and the timing of its skills.
namespace {

enum Slot { rapierSlot = 0, eruptionSlot = 1, bloomSlot = 3, fissureSlot = 4 };

void endBloom() {
    battle->holds.vorlbloomduration = -1;
    battle->health.vorlpiledriverinvulnerable = false;
    for (const Obj& flower : theVorl().mcflowerlist) flower->setState(2);
}

void bloom() {
    Holds& holds = battle->holds;
    if ((holds.vorlbloomcd -= Holds::ticker) <= 0) {
        holds.vorlbloomcd = 1;
        battle->feats.cekquest(42, 1);
        battle->sounds.channelthisaudio(76);
        const float heal = ceilwhole(Played::skill(bloomSlot)) * (1 + battle->stats.vorlskillbonusdamage);
        Health::sparkle("green");
        battle->health.kurangihpvorl(ceilwhole(heal));
        if (Played::mastered(bloomSlot)) {
            Health::sparkle("blue");
            battle->skills.tambahivorlrage(ceilwhole(heal * 0.5f));
        }
    }
    if (Holds::runsOut(holds.vorlbloomduration)) endBloom();
}

void lowerHand() {
    theVorl().mcparent->setState(0);
    theVorl().mchand->setState(3);
}

void fill(Moves& moves) {
    moves.takeShot = [] {
        if (battle->attacks.doomterraammo < 1) return false;
        --battle->attacks.doomterraammo;
        theVorl().txtarrowcount->setState(1);
        return true;
    };
    moves.skills[rapierSlot].timeLeft = [] { return battle->holds.rapierduration; };
    moves.skills[eruptionSlot].timeLeft = [] { return battle->holds.mountainduration; };
    moves.skills[bloomSlot].timeLeft = [] { return battle->holds.vorlbloomduration; };
    moves.rageRegen = [] {
        return state::splashscript::tuning.manaregen + Played::mutation(4) + Played::decoration(10);
    };
    moves.healthRegen = [] { return Played::decoration(6) + ceilwhole(Played::skinValue(4)); };
    moves.clock = [] {
        Holds& holds = battle->holds;
        if (Holds::runsOut(holds.rapierduration) && theVorl().mchand->state() == 3) theVorl().mchand->setState(0);
        if (holds.vorlbloomduration != -1) bloom();
        Holds::runsOut(holds.mountainduration);
    };
    moves.endHold = [](int slot) {
        if (slot != rapierSlot && slot != fissureSlot) return;
        if (slot == rapierSlot) {
            battle->sounds.channelthisaudio(74);
            battle->holds.rapierduration = Played::skill(rapierSlot);
            battle->skills.activatecircle(rapierSlot);
        }
        lowerHand();
        battle->holds.walkOn();
    };
    moves.reset = [] {
        if (battle->holds.vorlbloomduration != -1) endBloom();
        lowerHand();
    };
}
const Moves::Entry entry{Vorl::doomterra, fill};

}  // namespace

}  // namespace battle
