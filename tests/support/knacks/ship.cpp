// The fifth boss: shoot the largest bomb or else the chair, keep clear of marks and laser, and aim at what is open.
#include "game/battle/bosses/boss5/boss5.h"
#include "game/battle/bosses/boss5/shootinggame.h"
#include "game/battle/bosses/boss5/smallship.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/lanemarkers.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/pools.h"
#include "game/battle/vorl/moves.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;
using battle::View;

battle::Boss5* ship() { return battle->fight.onbossfight ? battle->fight.mcboss->find<battle::Boss5>() : nullptr; }

bool shoot(SimplePlayer& hands) {
    const battle::ShootingGame& game = battle::room<battle::ShootingGame>();
    if (!game.mcboss5minigames->active()) return false;
    const battle::SmallShip& doctor = battle::room<battle::SmallShip>();
    for (int shots = 0; shots < 2 && hands.solvesPuzzles && doctor.mcbossshipmarker->active(); ++shots) {
        const auto bomb =
            std::ranges::find_if(game.minigamebomblist, [](const Obj& it) { return it && it->scale().x > 1; });
        hands.player.clickAt((bomb == game.minigamebomblist.end() ? doctor.mcbossship : *bomb)->position());
    }
    return true;
}

bool steer(SimplePlayer& hands) {
    if (!ship() || battle->cinematicmode) return false;
    const List<Obj>& marks = battle::room<battle::LaneMarkers>().mcboss2markerlist;
    if (std::ranges::any_of(marks, [](const Obj& mark) { return bool(mark); }))
        return hands.stepOffMarks(View::right() - 2);
    const float vorl = battle->mcvorl->x(), beam = ship()->object.x();
    // The laser comes down where the vorl is, so it must be rolling by then, and held by no skill.
    if (const std::string& move = battle->fight.boss().boss1beha;
        move == "comingtolazer" || move == "lazerfollowwait") {
        if (move == "lazerfollowwait") hands.drive(1);
        return true;
    }
    const bool lasered = ship()->mcshiplazermader->active();
    if (lasered && std::abs(beam - vorl) > 2) return false;
    const float goal = !lasered ? View::vorlPlace() : beam - 3 > View::vorlPlace() ? beam - 3 : beam + 3;
    if (std::abs(goal - vorl) < 0.25f) return false;
    hands.driveTo(goal);
    return true;
}

// Its troopers never end, so whatever of the ship is open comes first. All of that is beyond a claw's reach.
bool strikeParts(SimplePlayer& hands) {
    using battle::Vorl;
    if (!ship() || battle->cinematicmode) return false;
    const List<Obj>& things = battle->pools.buildinglist;
    const auto part = std::ranges::find_if(things, [](const Obj& it) {
        return it && it->isInside(ship()->object) && it->active() && it->collider().enabled();
    });
    if (part == things.end()) return false;
    SimplePlayer::chosenTarget = (*part)->position();
    if (!battle::Moves::current().brawls) return false;
    if (!hands.useASkill()) hands.aimAt(*SimplePlayer::chosenTarget, true);
    return true;
}

const Knack window{shoot}, pallet{steer}, parts{strikeParts};

}  // namespace
}  // namespace tests
