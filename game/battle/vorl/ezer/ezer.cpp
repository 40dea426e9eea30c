#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"

namespace battle {

// Ezer, the vorl of light: its regeneration, and the timing of its skills.
namespace {

constexpr int lightSlot = 3;

void endLight() {
    battle->holds.lightofnuduration = -1;
    if (Played::mastered(lightSlot)) battle->health.vorlraininvulnerable = false;
}

void fill(Moves& moves) {
    moves.skills[1].timeLeft = [] { return battle->holds.vanguardduration; };
    moves.skills[lightSlot].timeLeft = [] { return battle->holds.lightofnuduration; };
    moves.skills[4].timeLeft = [] { return battle->holds.gateofnuduration; };
    moves.rageRegen = [] { return Played::mutation(9); };
    moves.healthRegen = [] { return Played::decoration(4) + ceilwhole(Played::skinValue(7)); };
    moves.clock = [] {
        Holds& holds = battle->holds;
        if (holds.lightofnuduration != -1) battle->sounds.channelthisaudio(205);
        if (Holds::runsOut(holds.lightofnuduration)) endLight();
        Holds::runsOut(holds.gateofnuduration);
        Holds::runsOut(holds.vanguardduration);
    };
    moves.reset = [] {
        Holds& holds = battle->holds;
        if (holds.lightofnuduration != -1) endLight();
        holds.vanguardduration = holds.gateofnuduration = -1;
    };
}
const Moves::Entry entry{Vorl::ezer, fill};

}  // namespace

}  // namespace battle
