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
    if (!hands.useASkill() && (near || loaded)) hands.aimAt(*target, !near);
    return true;
}

const Knack punch{battle::Vorl::goldking, punchOrThrow};

}  // namespace
}  // namespace tests
