#include "game/battle/vorl/moves.h"

#include "game/battle/vorl/targets.h"

namespace battle {

namespace {

std::array<Moves, Vorl::count>& allMoves() {
    static std::array<Moves, Vorl::count> moves;
    return moves;
}

}  // namespace

const Moves& Moves::of(int vorl) { return allMoves().at(vorl); }
const Moves& Moves::current() { return of(Played::vorl()); }

bool Moves::buildingInSight() { return !battle->targets.mintatargetfireball("").empty(); }

Moves::Entry::Entry(int vorl, void (*fill)(Moves&), Entries::Place place) {
    if (Entries::claim("the entry for the moves of vorl " + numText(vorl), place)) fill(allMoves().at(vorl));
}

}  // namespace battle
