#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class buildingscript;

// What differs from boss to boss. Each boss enters its own row for its city; what it leaves out does nothing.
struct BossRow {
    static const BossRow& current();
    static bool exists(int city);
    static void showTitle(buildingscript& boss);
    static bool enter(int city, const BossRow& row, Entries::Place place = Entries::Place::current());

    // A call that does nothing until the row says otherwise.
    template <class... Arguments>
    struct Hook : std::function<void(Arguments...)> {
        Hook() : Hook([](Arguments...) {}) {}
        template <std::invocable<Arguments...> Step>
        Hook(Step step) : std::function<void(Arguments...)>(std::move(step)) {}
    };

    Hook<buildingscript&, Object&> create;     // the boss, and the road of its arena
    Hook<buildingscript&> arrived;             // the vorl stands before it
    Hook<buildingscript&> spoken = showTitle;  // its lines have been heard; unless it shows off, its title follows
    Hook<buildingscript&> titled;              // its title card comes up
    Hook<buildingscript&> start, die;
    Hook<> puzzleShown, puzzleTimeOut, puzzleClosed;
    Hook<buildingscript&, bool> puzzleOutcome;  // whether it was solved
    float firstPuzzleStep = 0.8f;               // seconds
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
