#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The king's commands: he points six ways, and the player repeats them. Each right answer adds one to the combo and
// each wrong one takes one away; what is left is the count of his weakness.
class CommandPuzzle : public Component {
public:
    enum Phase { waiting = -1, showing, resting, hiding, comparing, compared, finishing };
    enum Sign { up, left, down, right, rightAnswer, wrongAnswer };
    static constexpr int slots = 6;

    PARTS(mcgodpuzzlecommandlist);
    NEEDED_PART(mcgodpuzzlemader);
    NEEDED_PART(mcgodpuzzlebuttonmader);  // its buttons stand in the order of the signs
    NEEDED_PART(mcgodpuzzlegodcute);
    NEEDED_PART(mcgodpuzzlevorlcute);
    NEEDED_PART(mcgodpuzzlehittedmader);
    NEEDED_PART(mcstreakfightertextmader);
    NEEDED_PART(txtstreakfightercombo);
    NEEDED_PART(txtstreakfightercomboshadow);
    FIELD(int, commandmax, 0);
    FIELD(int, commandright, 0);
    FIELD(int, streakfighterphase, waiting);
    List<int> godcommandlist, godanswerlist;

    void goboss6ultimate();
    void boss6startpuzzle();
    void streakfighterpopupbutton();
    void streakfightergodcutego();
    void streakfightervorlcutego();
    void godbutton(int ke);
    void godpuzzlecount();  // no more answers
    void streakfightercount();
    void step();
    void clearUp();

private:
    void drawCommands();
    void showCommand();
    void hideCommand();
    void dealButtons();
    void showCombo();
    void compare();
    void nextComparison();
    void boss6puzzlecount();
    void showSign(int slot, int sign);
    void restFigures();
    void goOn(Phase phase, float seconds);

    int streakfighterindex = 0;
    float streakfightertime = 0;
    bool asking = false;
};

}  // namespace battle
