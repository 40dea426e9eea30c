// Doomterra stomps when its arrows are gone: its tree reaches further than a claw.
#include "game/battle/vorl/doomterra/doomterra.h"

#include "game/battle/vorl/played.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

constexpr float treeReach = 2.8f;

bool stompWithoutArrows(SimplePlayer& hands) {
    const auto target = SimplePlayer::nearestTarget();
    if (!target || battle::room<battle::Doomterra>().doomterraammo > 0) return false;
    if (!hands.useASkill() && target->x < battle::battle->mcvorl->x() + treeReach) hands.aimAt(*target, false);
    return true;
}

const Knack stomp{battle::Vorl::doomterra, stompWithoutArrows};
const Wishes wishes{battle::Vorl::doomterra, 5, {3, 7}};

}  // namespace
}  // namespace tests
