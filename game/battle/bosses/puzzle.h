#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The card, timer and outcome of a boss's puzzle. The question itself is each boss's own.
class Puzzle : public Room {
public:
    enum CardState { comingDown = 1, open = 2, closing = 3, right = 4, wrong = 5 };

    NEEDED_PART(mcboss1puzzletimer);
    Obj objbosspuzzle;  // the running timer; its state is the count that is left
    FIELD(bool, boss1puzzlesuccess, false);
    FIELD(int, bossballphase, 0);
    static constexpr int boss1drilldamage = 500;

    bool takeUltimate();   // whether the boss's armed ultimate is due now, which disarms it; never over a dead vorl
    void callOff();        // the vorl has died under the card
    void bringDownCard();  // holds the fight
    void boss1donepuzzleshow();
    void boss1puzzlegonow();
    void answer(bool success);
    void boss1puzzleshowresult();
    void boss1puzzleend();
    void boss1hitdrill(Object& obje);
    void createboss1lighting(const Object& obje);
    void createclawtorobot(Vec3 pos);
    void createboss1electric();
    void createboss1electricboss();

private:
    Obj lastCard;
    void boss1puzzletimer();
    Routine boss1puzzlewait;
};

}  // namespace battle
