#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The sword robot's two wheels, whose sum must reach a target.
class SumPuzzle : public Component {
public:
    NEEDED_PART(txtpuzzle1);
    NEEDED_PART(txtpuzzle2);
    NEEDED_PART(txtpuzzleresult);
    NEEDED_PART(txtpuzzlesum);
    NEEDED_PART(mcpuzzlebalance);
    NEEDED_PART(btnboss1puzzle1);
    NEEDED_PART(btnboss1puzzle2);
    FIELD(int, boss1puzzleresult, 0);
    FIELD(int, puzzle1index, 0);  // a wheel shows its index + 1
    FIELD(int, puzzle2index, 0);

    void boss1goultimate();
    void openWheels();
    void changepuzzletext1() { turn(puzzle1index); }
    void changepuzzletext2() { turn(puzzle2index); }
    void boss1puzzledone(bool success);
    void clearTexts();

private:
    void turn(int& index);
    void showWheels();
    void enableWheels(bool enabled);
    int sum() const { return puzzle1index + puzzle2index + 2; }
    bool solved() const { return sum() == boss1puzzleresult; }
};

}  // namespace battle
