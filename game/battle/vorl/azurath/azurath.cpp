#include "game/battle/vorl/azurath/azurath.h"

#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"

namespace battle {

// Azurath, the vorl of water and ice: its regeneration, and the timing of its skills.
namespace {

constexpr int blizzardSlot = 4;

void endHydropump() {
    room<Azurath>().hydropumpduration = -1;
    battle->sounds.soundbgmhydropump->sound().stop();
}

void endBlizzard() {
    battle->sounds.soundbgmblizzardwind->sound().stop();
    const vorlscript& vorl = theVorl();
    for (const Obj& limb : {vorl.mchead, vorl.mchand, vorl.mcfoot}) limb->show();
    vorl.mcparent->setState(0);
    vorl.mchead->setState(0);
}

void fill(Moves& moves) {
    moves.skills[0].gate = [] { return !room<Azurath>().iceshardnow.empty(); };
    moves.skills[2].timeLeft = [] { return room<Azurath>().hydropumpduration; };
    moves.skills[3].timeLeft = [] { return room<Azurath>().rainduration; };
    moves.skills[blizzardSlot].timeLeft = [] { return battle->holds.poseLeft(blizzardSlot); };
    moves.armPassives = [] {
        room<Azurath>().iceshardmax = ceilwhole(Played::mutation(0)) + ceilwhole(Played::skinValue(5));
    };
    moves.allyRegen = [] { return Played::decoration(12) / 100; };
    moves.rageRegen = [] {
        return state::splashscript::tuning.aquaregen + Played::mutation(1) + Played::decoration(3) +
               Played::decoration(6) + (room<Azurath>().rainduration > 0 ? Played::skinValue(7) : 0);
    };
    moves.healthRegen = [] { return Played::decoration(9); };
    moves.clock = [] {
        if (Holds::runsOut(room<Azurath>().hydropumpduration)) endHydropump();
        if (!Holds::runsOut(room<Azurath>().rainduration)) return;
        battle->health.vorlraininvulnerable = false;
        battle->sounds.soundbgmrain->sound().stop();
    };
    moves.endHold = [](int slot) {
        if (slot != blizzardSlot) return;
        endBlizzard();
        theVorl().determinefacebehavior();
        theVorl().mchand->setState(Played::skin());
        battle->holds.walkOn();
    };
    moves.reset = [] {
        endHydropump();
        endBlizzard();
    };
}
const Moves::Entry entry{Vorl::azurath, fill};

}  // namespace

COMPONENT(Azurath);

}  // namespace battle
