#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {

// Nebular, the vorl from space: its regeneration, and the timing of its skills.
namespace {

enum Slot { exothermicSlot = 1, iceRockSlot, holeSlot, omnipotentSlot };

void endHold(int slot) {
    const vorlscript& vorl = theVorl();
    switch (slot) {
        case exothermicSlot: vorl.fxexothermic->hide(); break;
        case iceRockSlot:
            vorl.fxicerock->setState(0);
            vorl.fxicerock->hide();
            break;
        case omnipotentSlot: battle->health.vorlraininvulnerable = false; break;
        default: return;
    }
    if (slot != omnipotentSlot) theVorl().goidle();
    battle->holds.walkOn();
}

void fill(Moves& moves) {
    moves.skills[holeSlot].gate = Moves::buildingInSight;
    moves.skills[omnipotentSlot].timeLeft = [] { return battle->holds.poseLeft(omnipotentSlot); };
    moves.rageRegen = [] { return Played::mutation(4) + Played::decoration(12); };
    moves.endHold = endHold;
    moves.reset = [] { battle->health.vorlraininvulnerable = false; };
    moves.silence = [] {
        battle->sounds.soundbgmnebularspacejaw->sound().stop();
        battle->sounds.soundbgmnebularonheal->sound().stop();
    };
}
const Moves::Entry entry{Vorl::nebular, fill};

}  // namespace

}  // namespace battle
