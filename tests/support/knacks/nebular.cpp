// Nebular heals below half health and stops in time. It has no claw, so it throws at what is near too.
#include "game/battle/vorl/nebular/nebular.h"

#include "game/battle/loop/health.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;

constexpr float rocksWorthBurning = 3;

bool healOrThrow(SimplePlayer& hands) {
    const float health = battle->health.vorlhp / battle->health.vorlhptemp;
    const bool healing = battle::room<battle::Nebular>().nebularonheal;
    if (healing ? health >= 0.9f : health < 0.5f && battle->skills.vorlrage >= rocksWorthBurning) {
        hands.aimAt(battle->mcvorl->position() + Vec3{2, 1}, true);
    } else if (const auto target = SimplePlayer::nearestTarget(); target && !hands.useASkill()) {
        hands.aimAt(*target, false);
    }
    return true;
}

const Knack knack{battle::Vorl::nebular, healOrThrow};
const Wishes wishes{battle::Vorl::nebular, 10, {1, 2, 8}};

}  // namespace
}  // namespace tests
