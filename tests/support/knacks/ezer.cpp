// Ezer sends obelisks between himself and whatever shoots, and fires his beams at what is nearest.
#include "game/battle/vorl/ezer/ezer.h"

#include "game/battle/shots/bulletscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

constexpr float guardDistance = 1.5f, nearEnough = 0.7f;

// Where a shot that is on its way would be caught, unless an obelisk stands there.
std::optional<Vec3> gapInTheGuard() {
    const Vec3 body = battle::theVorl().mcbody->position();
    for (const Object* thing : World::roots()) {
        const auto* shot = thing->alive() && thing->active() ? thing->find<battle::bulletscript>() : nullptr;
        const Vec3 away = thing->position() - body;
        if (!shot || !shot->hostile() || shot->spdx >= 0 || away.x < guardDistance) continue;
        const Vec3 post = body + away * (guardDistance / away.xy().length());
        const auto guards = [&](const Obj& obelisk) { return (obelisk->position() - post).xy().length() < nearEnough; };
        if (std::ranges::none_of(battle::room<battle::Ezer>().obelisklist, guards)) return post;
    }
    return {};
}

bool guardAndFire(SimplePlayer& hands) {
    if (const auto gap = gapInTheGuard()) hands.aimAt(*gap, true);
    if (const auto target = SimplePlayer::nearestTarget(); target && !hands.useASkill()) hands.aimAt(*target, false);
    return true;
}

const Knack guard{battle::Vorl::ezer, guardAndFire};
const Wishes wishes{battle::Vorl::ezer, 10, {0, 1, 3}};

}  // namespace
}  // namespace tests
