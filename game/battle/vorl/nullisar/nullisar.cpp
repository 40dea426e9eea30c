#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/health.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {

// Nullisar, the brood mother: its eggs, its regeneration, and the timing of its skills.
namespace {

bool hasParac() {
    return std::ranges::any_of(battle->crowd.summonlist,
                               [](const Obj& ally) { return ally && ally->get<humanscript>().tipe == "parac"; });
}

// Its rage is its eggs: spending hatches them.
void hatch(int count) {
    for (const Obj& egg : theVorl().mceggmaderlist) {
        if (count <= 0) return;
        if (!egg->active() || egg->state() != 2) continue;
        if (egg->hasAnimator()) egg->animator().speed = 1;
        egg->setState(3);
        --count;
    }
}

void fill(Moves& moves) {
    moves.takeShot = [] { return !theVorl().mctonguemader->active(); };
    moves.skills[1].gate = [] { return !battle->crowd.summonlist.empty(); };
    moves.skills[1].timeLeft = [] { return battle->holds.paracskillduration; };
    moves.skills[2].gate = moves.skills[4].gate = hasParac;
    moves.rageRegen = [] { return battle->countdowns.nullisareggregen + Played::decoration(6); };
    moves.healthRegen = [] { return Played::decoration(0) + Played::decoration(10); };
    moves.rageChanged = [](float change, float) { hatch(ceilwhole(-change)); };
    moves.clock = [] { Holds::runsOut(battle->holds.paracskillduration); };
    moves.reset = [] { battle->health.vorlraininvulnerable = false; };
}
const Moves::Entry entry{Vorl::nullisar, fill};

}  // namespace

}  // namespace battle
