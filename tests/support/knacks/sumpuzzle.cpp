// The first boss's wheels: the left one turns until the right one can make up the rest.
#include "game/battle/bosses/boss1/sumpuzzle.h"

#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

bool turnAWheel(SimplePlayer& hands) {
    if (!hands.player.canClick("btnnumba1")) return false;
    const auto& puzzle = battle::room<battle::SumPuzzle>();
    const int missing = puzzle.boss1puzzleresult - (puzzle.puzzle1index + 1);
    if (hands.solvesPuzzles) hands.player.click(missing >= 1 && missing <= 9 ? "btnnumba2" : "btnnumba1");
    return true;
}

const Knack wheels{turnAWheel};

}  // namespace
}  // namespace tests
