// The fourth boss: turn the free stones to the roped glyph, step off the marks, and walk up to it, but back when it
// is about to strike.
#include "game/battle/bosses/boss4/boss4.h"
#include "game/battle/bosses/boss4/symbolpuzzle.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/lanemarkers.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;
using battle::SymbolPuzzle;

bool fightsTheBeast() { return battle->fight.onbossfight && battle->fight.mcboss->find<battle::Boss4>(); }

bool turnStones(SimplePlayer& hands) {
    if (!fightsTheBeast() || !battle->fight.card().active()) return false;
    const List<Obj>& tiles = battle::room<SymbolPuzzle>().mcboss4puzzlelist;
    const auto roped = std::ranges::find_if(tiles, [](const Obj& tile) { return SymbolPuzzle::isRoped(*tile); });
    int clicks = hands.solvesPuzzles && roped != tiles.end() ? 2 : 0;
    for (const Obj& tile : tiles)
        for (;
             clicks > 0 && tile->collider().enabled() && SymbolPuzzle::glyphOf(*tile) != SymbolPuzzle::glyphOf(**roped);
             --clicks)
            hands.player.clickAt(tile->position(), hands.player.byPad);
    return true;
}

bool strikes() {
    const std::string& move = battle->fight.boss().boss1beha;
    return move == "gowalkslashu" || move == "goprepslashu" || move == "onslashu";
}

bool walk(SimplePlayer& hands) {
    if (!fightsTheBeast() || battle->cinematicmode) return false;
    if (!battle::room<battle::LaneMarkers>().mcboss2markerlist.empty())
        return hands.stepOffMarks(battle->fight.mcboss->x() - 3);
    hands.savesSkills = strikes();  // some would root it to the spot
    if (hands.savesSkills) hands.drive(battle->mcvorl->x() > battle::View::vorlPlace() ? -1 : 0);
    else if (!battle->walking.cantwalk) hands.drive(1);
    return false;
}

const Knack stones{turnStones}, steps{walk};

}  // namespace
}  // namespace tests
