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
    battle->holds.hydropumpduration = -1;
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
    moves.skills[0].gate = [] { return !battle->skills.iceshardnow.empty(); };
    moves.skills[2].timeLeft = [] { return battle->holds.hydropumpduration; };
    moves.skills[3].timeLeft = [] { return battle->holds.rainduration; };
    moves.skills[blizzardSlot].timeLeft = [] { return battle->holds.poseLeft(blizzardSlot); };
    moves.armPassives = [] {
        battle->skills.iceshieldenabled = Played::wears(9) || Played::owns(2);
        battle->skills.iceshieldmax = ceilwhole(Played::skinValue(9)) + ceilwhole(Played::mutation(2));
    };
    moves.rageRegen = [] {
        return state::splashscript::tuning.aquaregen + Played::mutation(1) + Played::decoration(3) +
               Played::decoration(6) + (battle->holds.rainduration > 0 ? Played::skinValue(7) : 0);
    };
    moves.healthRegen = [] { return Played::decoration(9); };
    moves.clock = [] {
        if (Holds::runsOut(battle->holds.hydropumpduration)) endHydropump();
        if (!Holds::runsOut(battle->holds.rainduration)) return;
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

}  // namespace battle
