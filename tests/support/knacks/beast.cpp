// The fourth boss: turn the free stones to the roped glyph, step off the marks, and otherwise walk up to it.
#include "game/battle/bosses/boss4/boss4.h"
#include "game/battle/bosses/boss4/symbolpuzzle.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/lanemarkers.h"
#include "game/battle/loop/walking.h"
#include "game/battle/vorl/played.h"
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
            hands.player.clickAt(tile->position());
    return true;
}

bool walk(SimplePlayer& hands) {
    using battle::Vorl;
    if (!fightsTheBeast() || battle->cinematicmode) return false;
    if (!battle::room<battle::LaneMarkers>().mcboss2markerlist.empty())
        return hands.stepOffMarks(battle->fight.mcboss->x() - 3);
    if (battle::Played::isOneOf({Vorl::ragezilla, Vorl::doomterra, Vorl::goldking}) && !battle->walking.cantwalk)
        hands.drive(1);
    return false;
}

const Knack stones{turnStones}, steps{walk};

}  // namespace
}  // namespace tests
