#include "game/battle/bosses/boss1/sumpuzzle.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/puzzle.h"
#include "game/battle/cityobjects/buildingscript.h"

namespace battle {
namespace {

constexpr int numbersOnAWheel = 9;
constexpr int spinning = 9;  // the state of a rim that shows no figure yet
enum Balance { blank, differs, agrees };

void turnRim(Object& wheel, int state) { wheel.part("rim")->setState(state); }

}  // namespace

void SumPuzzle::boss1goultimate() {
    boss1puzzleresult = Random::between(2, 2 * numbersOnAWheel);
    do {
        puzzle1index = Random::below(numbersOnAWheel);
        puzzle2index = Random::below(numbersOnAWheel);
    } while (solved());
    clearTexts();
    txtpuzzleresult->setText(numText(boss1puzzleresult));
    mcpuzzlebalance->setState(blank);
    for (const Obj& wheel : {btnboss1puzzle1, btnboss1puzzle2}) turnRim(*wheel, spinning);
    enableWheels(false);
    battle->mcvorl->setX(BossFight::trap(1).x() - 0.5f);
    if (battle->puzzle.bringDownCard()) battle->fight.boss().invulnerable = true;
}

void SumPuzzle::openWheels() {
    showWheels();
    enableWheels(true);
}

void SumPuzzle::turn(int& index) {
    if (battle->gamepause) return;
    index = (index + 1) % numbersOnAWheel;
    showWheels();
    if (solved()) boss1puzzledone(true);
}

void SumPuzzle::boss1puzzledone(bool success) {
    enableWheels(false);
    battle->puzzle.answer(success);
}

void SumPuzzle::showWheels() {
    txtpuzzle1->setText(numText(puzzle1index + 1));
    txtpuzzle2->setText(numText(puzzle2index + 1));
    turnRim(*btnboss1puzzle1, puzzle1index);
    turnRim(*btnboss1puzzle2, puzzle2index);
    txtpuzzlesum->setText(numText(sum()));
    mcpuzzlebalance->setState(solved() ? agrees : differs);
}

void SumPuzzle::clearTexts() {
    for (const Obj& text : {txtpuzzle1, txtpuzzle2, txtpuzzlesum, txtpuzzleresult}) text->setText("");
}

void SumPuzzle::enableWheels(bool enabled) {
    for (const Obj& wheel : {btnboss1puzzle1, btnboss1puzzle2}) wheel->collider().setEnabled(enabled);
}

COMPONENT(SumPuzzle);
OPERATION(SumPuzzle, changepuzzletext1);
OPERATION(SumPuzzle, changepuzzletext2);

}  // namespace battle
