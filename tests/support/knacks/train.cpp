// The pallet and the train: start the ride, steer off the marks, keep its parts in view and push its fist back.
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/lanemarkers.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/stage.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;
using battle::View;

bool startTheRide(SimplePlayer& hands) {
    if (!battle->march.onpallet || battle->walking.palletstart) return false;
    hands.drive(1);
    return true;
}

bool pushBack(SimplePlayer& hands) {
    Player& player = hands.player;
    if (!player.holds("boss2onpuchback == 1")) return false;
    if (!hands.solvesPuzzles) return true;
    const std::pair<const char*, int> presses[]{{"btnsmashsmall(copy)", 1}, {"btnsmashbig", 0}, {"btnsmashbig", 0}};
    for (const auto& [button, padEntry] : presses) {
        if (!player.canClick(button)) continue;
        if (player.byPad) player.pressBinding(padEntry);
        else player.click(button);
    }
    return true;
}

// Of the places that no mark threatens, the nearest; without marks, the one furthest back.
bool steer(SimplePlayer& hands) {
    if (battle::currentStage() != battle::Stage::dustyGulch || !battle->fight.onbossfight || battle->cinematicmode)
        return false;
    if (!battle::room<battle::LaneMarkers>().mcboss2markerlist.empty()) return hands.stepOffMarks(View::right() - 2);
    if (battle->mcvorl->x() - View::vorlPlace() < 0.25f) return false;
    hands.driveTo(View::vorlPlace());
    return true;
}

const Knack ride{startTheRide}, fist{pushBack}, marks{steer};

}  // namespace
}  // namespace tests
