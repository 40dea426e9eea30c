#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The card, timer and outcome of a boss's puzzle. The question itself is each boss's own.
class Puzzle : public Room {
public:
    enum CardState { comingDown = 1, open = 2, closing = 3, right = 4, wrong = 5 };

    enum Balls { rising = 1, leftwards, rightwards };

    NEEDED_PART(mcpuzzletimers);  // holds mcboss1puzzletimer and its like
    FIELD(bool, boss1puzzlesuccess, false);
    FIELD(int, bossballphase, 0);
    static constexpr int boss1drilldamage = 500;

    bool allowed() const;  // vorl and boss both live
    bool takeUltimate();   // whether the boss's armed ultimate is due now, which disarms it
    bool showCard(
        Balls balls);      // stops the fight, but neither holds the vorl nor shields the boss; false unless allowed
    bool bringDownCard();  // the same with its fanfare, and the vorl stands
    void callOff();        // vorl or boss has died: an open card goes, without an outcome

    Object& objbosspuzzle() const;  // this boss's timer; its state is the count that is left
    void boss1donepuzzleshow();     // shows the timer, whose clip starts the count
    void boss1puzzlegonow();
    void stopCount();  // and hides the timer
    void showPressure(bool shown);
    void answer(bool success);      // stops the count and closes the board; the card's clip goes on to the result
    void showResult(bool success);  // its sound, and the card's state `right` or `wrong`
    void boss1puzzleshowresult();
    void boss1puzzleend();
    void shockVorl();   // what a failure costs
    int prize() const;  // what a success costs the boss

    void boss1hitdrill(Object& obje);
    void createboss1lighting(Object& trap);
    void createclawtorobot(Vec3 pos);
    void createboss1electric();
    void createboss1electricboss();

private:
    bool cardIsDown = false;
    void liftCard();
    void boss1puzzletimer();
    Routine boss1puzzlewait;
};

}  // namespace battle
