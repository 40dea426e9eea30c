// Ano starts the frenzy above two thirds of her essence and ends it below one third.
#include "game/battle/vorl/ano/ano.h"

#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

bool raveOrThrow(SimplePlayer& hands) {
    const float essence = battle::battle->skills.vorlrage / battle::battle->skills.vorlragetemp;
    const bool change = battle::Ano::frenzied() ? essence < 1 / 3.f : essence > 2 / 3.f;
    const auto target = SimplePlayer::worstTarget();
    if (target && !hands.useASkill()) hands.aimAt(*target, change);
    return true;
}

const Knack queen{battle::Vorl::ano, raveOrThrow};
const Wishes wishes{battle::Vorl::ano, 10, {0, 5, 7}};

}  // namespace
}  // namespace tests
