#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class buildingscript;

// What differs from boss to boss. Each boss enters its own row for its city; what it leaves out does nothing.
struct BossRow {
    static const BossRow& current();
    static bool exists(int city);
    static bool enter(int city, const BossRow& row);

    std::function<void(buildingscript& boss, Object& road)> create;
    std::function<void(buildingscript& boss)> arrived;  // the vorl stands before it
    std::function<void(buildingscript& boss)> spoken;   // its lines have been heard
    std::function<void(buildingscript& boss)> titled;   // its title card comes up
    std::function<void(buildingscript&boss)> start, die;
    std::function<void()> puzzleShown, puzzleTimeOut, puzzleClosed;
    std::function<void(buildingscript& boss, bool success)> puzzleOutcome;
    float firstPuzzleStep = 0.8f;  // seconds
};

// What all boss fights share: the boss's creation and the start of the fight.
class BossFight : public Room {
public:
    Obj mcboss;
    Obj mcbossship;          // the small ship of the fifth boss's mini-game
    PARTS(mcbosstitlelist);  // the card of each city
    FIELD(bool, onbossfight, false);
    FIELD(bool, bosstitlealreadyshown, false);
    const List<int> bosshplist{8000, 12000, 25000, 40000, 50000, 30000};

    void createboss(Object& objroade);
    void skiptobossfight();

    buildingscript& boss() const;
    Object& card() const;
    static Object& trap(int number);  // of the boss's road: 1 on the vorl's side, 2 at the boss's home
};

}  // namespace battle
