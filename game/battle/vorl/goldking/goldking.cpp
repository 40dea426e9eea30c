#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/presses.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {

// Goldking: its moon spears' durability, its regeneration, and the timing of its skills.
namespace {

constexpr int midasSlot = 1;

void regrowSpears() {
    vorlscript& vorl = theVorl();
    const int growth = ceilwhole(std::max(battle->countdowns.moonspearregen * vorl.lazerdurabilitytemp, 1.f));
    vorl.lazerdurability = std::min(vorl.lazerdurability + growth, vorl.lazerdurabilitytemp);
}

void fill(Moves& moves) {
    moves.takeShot = [] {
        const float durability = theVorl().lazerdurability;
        return Presses::touchLayout() ? durability >= battle->attacks.goldkinglazercost : durability > 0;
    };
    moves.skills[midasSlot].gate = Moves::buildingInSight;
    moves.skills[3].timeLeft = [] { return battle->holds.goldkinglazerduration; };
    moves.skills[4].timeLeft = [] { return battle->holds.goldkingflailduration; };
    moves.regainsRage = [] { return Played::owns(9); };
    moves.rageRegen = [] {
        return Played::decoration(2) + Played::decoration(6) + Played::decoration(7) + Played::mutation(9);
    };
    moves.eachSecond = regrowSpears;
    moves.healthRegen = [] {
        return battle->skills.vorlrage * Played::mutation(5) + Played::decoration(4) + Played::skinValue(8);
    };
    moves.clock = [] {
        Holds::runsOut(battle->holds.goldkingflailduration);
        Holds::runsOut(battle->holds.goldkinglazerduration);
    };
    moves.endHold = [](int slot) {
        if (slot != midasSlot) return;
        theVorl().goidle();
        theVorl().mchand2->setState(0);
        theVorl().gobreathopen();
        battle->holds.walkOn();
    };
    moves.reset = [] {
        battle->holds.goldkinglazerduration = battle->holds.goldkingflailduration = -1;
        for (const Obj& flail : std::exchange(theVorl().mcgoldkingflaillist, {}))
            if (flail) flail->destroy();
    };
}
const Moves::Entry entry{Vorl::goldking, fill};

}  // namespace

}  // namespace battle
