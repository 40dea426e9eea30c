#include "game/battle/loop/feats.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"

namespace battle {

// Vetteris, the armed vorl: its regeneration, and the timing of its skills.
namespace {

// Reports a quest for each second that a skill lasts.
void countSecond(float& questtick, int quest) {
    if ((questtick -= Holds::ticker) > 0) return;
    questtick = 1;
    battle->feats.cekquest(quest, 1);
}

void passTime() {
    Holds& holds = battle->holds;
    if (holds.dementedhiveduration != -1) {
        theVorl().mcparent->setState(2);
        countSecond(holds.dementedquesttick, 56);
    }
    if (holds.invisibleduration != -1) countSecond(holds.invisiblequesttick, 49);
    if (Holds::runsOut(holds.dementedhiveduration)) theVorl().goidle();
    if (Holds::runsOut(holds.orbicularlazerduration)) theVorl().goidle();
    Holds::runsOut(holds.invisibleduration);
}

void fill(Moves& moves) {
    moves.skills[1].timeLeft = [] { return battle->holds.dementedhiveduration; };
    moves.skills[2].timeLeft = [] { return battle->holds.invisibleduration; };
    moves.skills[3].timeLeft = [] { return battle->holds.orbicularlazerduration; };
    moves.rageRegen = [] {
        return (Played::owns(5) ? Played::mutation(5) : state::splashscript::tuning.coatregen) + Played::decoration(8);
    };
    moves.healthRegen = [] { return Played::decoration(14); };
    moves.clock = passTime;
    moves.reset = [] {
        Holds& holds = battle->holds;
        holds.dementedhiveduration = holds.invisibleduration = holds.orbicularlazerduration = -1;
    };
    moves.silence = [] {
        const Sounds& sounds = battle->sounds;
        for (const Obj& loop : {sounds.soundbgmflamethrower, sounds.soundbgmtopcannonlazer, sounds.soundbgmcannonlazer,
                                sounds.soundbgmorbicularlazer, sounds.soundbgmweaponreload})
            loop->sound().stop();
    };
}
const Moves::Entry entry{Vorl::vetteris, fill};

}  // namespace

}  // namespace battle
