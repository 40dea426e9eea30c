// Goldking punches what is near and throws spears while the gauge shows any.
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

constexpr float fistReach = 2.2f;

bool punchOrThrow(SimplePlayer& hands) {
    const auto target = SimplePlayer::nearestTarget();
    if (!target) return false;
    const bool near = target->x < battle::battle->mcvorl->x() + fistReach;
    const bool loaded = battle::theVorl().mclazerbar->scale().x > 0;
    if (!hands.useASkill() && (near || loaded)) hands.aimAt(near ? *target : *SimplePlayer::worstTarget(), !near);
    return true;
}

const Knack punch{battle::Vorl::goldking, punchOrThrow};
const Wishes wishes{battle::Vorl::goldking, 10, {0, 1, 7}};

}  // namespace
}  // namespace tests
