// The hollow: a ghost that carries something comes before the pumpkin.
#include "game/battle/bosses/pumpkin/pumpkin.h"

#include "game/battle/loop/view.h"
#include "game/battle/setup/pools.h"
#include "game/battle/vorl/moves.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;

bool shootMarkedGhost(SimplePlayer& hands) {
    using battle::Vorl;
    if (battle::room<battle::Pumpkin>().pumpkintimer == -1) return false;
    for (const Obj& ghost : battle->pools.buildinglist) {
        if (!ghost || !ghost->nameHas("mchalloweenghost") || ghost->nameHas("mchalloweenghost1")) continue;
        if (!ghost->collider().enabled() || ghost->x() > battle::View::fog() || ghost->x() < battle->mcvorl->x())
            continue;
        const Vec2 at = ghost->collider().bounds().centre();
        hands.aimAt({at.x - 0.2f, at.y}, battle::Moves::current().brawls);
        return true;
    }
    return false;
}

const Knack ghosts{shootMarkedGhost};

}  // namespace
}  // namespace tests
