#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/skinlooks.h"
#include "game/state/splashscript.h"

namespace battle {

// Ano, the queen's vorl: its regeneration, which grows with its swarm, and the timing of its companions.
namespace {

int swarm() {
    const auto warrior = [](const Obj& ally) { return ally && ally->get<humanscript>().tipe == "blightwarrior"; };
    return std::ranges::count_if(battle->crowd.summonlist, warrior) + battle->crowd.mcwasplist.size();
}

void fill(Moves& moves) {
    moves.skills[3].timeLeft = [] { return battle->holds.dragonsapphireduration; };
    moves.skills[4].timeLeft = [] { return battle->holds.batduration; };
    moves.rageRegen = [] { return Played::mutation2(10) * swarm() + Played::decoration(8); };
    moves.healthRegen = [] { return Played::mutation(10) * swarm(); };
    moves.clock = [] {
        Holds& holds = battle->holds;
        if (Holds::runsOut(holds.rubystealamount)) theVorl().mcoctopus->setState(3);
        if (Holds::runsOut(holds.dragonsapphireduration)) theVorl().mcdragon->setState(0);
        if (Holds::runsOut(holds.batduration)) theVorl().mcbat->setState(3);
    };
    moves.dressCorpse = [](Object& corpse) {
        corpse.part("mcparent")->wear(state::splashscript::skinlooks.anoparentanimator[Played::skin()]);
    };
    moves.reset = [] {
        Holds& holds = battle->holds;
        holds.rubystealamount = holds.dragonsapphireduration = holds.batduration = holds.topazjumpamount = -1;
        const vorlscript& vorl = theVorl();
        for (const Obj& companion : {vorl.mcoctopus, vorl.mchawk, vorl.mcdragon, vorl.mcbat}) companion->setState(0);
    };
}
const Moves::Entry entry{Vorl::ano, fill};

}  // namespace

}  // namespace battle
