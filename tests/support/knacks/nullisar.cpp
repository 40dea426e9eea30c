// Nullisar hatches a parac whenever there is room for one, and uses her tongue on what is armed.
#include "game/battle/setup/vorlspawn.h"
#include "game/battle/units/escort.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;

bool hatchOrLash(SimplePlayer& hands) {
    const auto target = SimplePlayer::worstTarget();
    const bool room = battle::Escort::counted() < battle->vorlspawn.paracmax;
    if (room && battle->skills.vorlrage >= 1) hands.aimAt(battle->mcvorl->position() + Vec3{2, 1}, true);
    else if (hands.useASkill()) return true;
    if (target && battle) hands.aimAt(*target, false);
    return true;
}

const Knack brood{battle::Vorl::nullisar, hatchOrLash};
const Wishes wishes{battle::Vorl::nullisar, 9, {0, 3, 8}};

}  // namespace
}  // namespace tests
