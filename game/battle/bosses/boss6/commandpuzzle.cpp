#include "game/battle/bosses/boss6/commandpuzzle.h"

#include "game/battle/bosses/boss6/boss6.h"
#include "game/battle/bosses/puzzle.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/keys.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/tick.h"
#include "game/battle/vorl/played.h"
#include "game/ui/parentscript.h"

namespace battle {
namespace {

using ui::parentscript;

enum Sound { stepSound = 21, startSound = 36, firstCommandSound = 43, rightSound = 158, wrongSound = 198 };
enum Panel { opening, askingPanel = 2, counting, closed, cheering, jeering };
enum Figure { atRest, vorlWins, vorlLoses, kingLoses = 5 };  // the king points the way of a command in command + 1
constexpr int popping = 1;

const TickSteps steps{{"commandpuzzle", [](ingamescript&) { room<CommandPuzzle>().step(); }}};

Object& signOf(const Obj& slot) { return *slot->part("mc1"); }
void sound(int id) { battle->sounds.channelthisaudio(id); }

// From its beginning, also when it is in that state already.
void replay(Object& object, int state) {
    object.show();
    object.setState(state);
    object.animator().restart();
}

}  // namespace

void CommandPuzzle::goboss6ultimate() {
    battle->puzzle.bringDownCard();
    battle->cinema.gocinematicbardropdown();
    battle->keys.updategamepadselection();
}

void CommandPuzzle::boss6startpuzzle() {
    battle->puzzle.bossballphase = Puzzle::leftwards;
    commandright = 0;
    godanswerlist.clear();
    for (const Obj& part : {mcstreakfightertextmader, mcgodpuzzlebuttonmader, mcgodpuzzlehittedmader}) part->hide();
    for (const Obj& slot : mcgodpuzzlecommandlist) slot->hide();
    replay(*mcgodpuzzlemader, opening);
    mcgodpuzzlevorlcute->animator().setParameter("vorl", Played::vorl());
    restFigures();
    drawCommands();
}

// A command that was not drawn takes a slot, and may push the only copy of another out.
void CommandPuzzle::drawCommands() {
    commandmax = 2 + Boss6::king().below(70) + Boss6::king().below(50);
    List<int> drawn;
    for (int slot = 0; slot < slots; ++slot) drawn.add(Random::below(commandmax));
    godcommandlist = drawn;
    for (int command = 0; command < commandmax; ++command)
        if (!drawn.contains(command)) godcommandlist[Random::below(slots)] = command;
}

void CommandPuzzle::streakfighterpopupbutton() {
    for (const Obj& slot : mcgodpuzzlecommandlist) {
        if (slot->activeSelf()) continue;
        signOf(slot).hide();
        return replay(*slot, 0);
    }
}

void CommandPuzzle::goOn(Phase phase, float seconds) {
    streakfighterphase = phase;
    streakfightertime = seconds;
}

void CommandPuzzle::step() {
    if (streakfighterphase == waiting || !runsOut(streakfightertime)) return;
    switch (streakfighterphase) {
        case showing: return showCommand();
        case resting: restFigures(); return goOn(showing, 0);
        case hiding: return hideCommand();
        case comparing: return compare();
        case compared: return nextComparison();
        case finishing: return boss6puzzlecount();
    }
}

void CommandPuzzle::restFigures() {
    mcgodpuzzlegodcute->setState(atRest);
    mcgodpuzzlevorlcute->setState(atRest);
}

void CommandPuzzle::showSign(int slot, int sign) {
    const Obj& holder = mcgodpuzzlecommandlist[slot];
    signOf(holder).show();
    signOf(holder).setState(sign);
    replay(*holder, popping);
}

// ---- The king's turn

void CommandPuzzle::streakfightergodcutego() {
    streakfighterindex = 0;
    goOn(showing, 0);
}

void CommandPuzzle::showCommand() {
    const int command = godcommandlist[streakfighterindex];
    mcgodpuzzlegodcute->setState(command + 1);
    sound(firstCommandSound + command);
    showSign(streakfighterindex, command);
    if (++streakfighterindex < slots) goOn(resting, 0.6f);
    else goOn(hiding, 1);
}

void CommandPuzzle::hideCommand() {
    restFigures();
    for (const Obj& slot : mcgodpuzzlecommandlist) {
        if (!signOf(slot).activeSelf()) continue;
        signOf(slot).hide();
        return goOn(hiding, 0.1f);
    }
    battle->puzzle.bossballphase = Puzzle::rightwards;
    streakfighterphase = waiting;
    mcgodpuzzlemader->setState(askingPanel);
    dealButtons();
}

// ---- The player's turn

void CommandPuzzle::dealButtons() {
    const List<Obj> mcgodbuttoncommand = mcgodpuzzlebuttonmader->children();
    List<Vec3> places;
    for (int i = 0; i < mcgodbuttoncommand.size(); ++i) {
        Object& button = *mcgodbuttoncommand[i];
        button.setActive(i < commandmax);
        button.collider().setEnabled(false);
        if (i < commandmax) places.add(button.localPosition());
    }
    for (int i = 0; i < commandmax; ++i) {
        const int place = Random::below(places.size());
        mcgodbuttoncommand[i]->setLocalPosition(places[place]);
        places.removeAt(place);
    }
    mcgodpuzzlebuttonmader->show();
}

void CommandPuzzle::streakfightervorlcutego() {
    asking = true;
    for (int i = 0; i < commandmax; ++i) mcgodpuzzlebuttonmader->child(i).collider().setEnabled(true);
    battle->puzzle.boss1donepuzzleshow();
}

void CommandPuzzle::godbutton(int ke) {
    if (!asking || battle->gamepause) return;
    sound(firstCommandSound + ke);
    showSign(godanswerlist.size(), ke);
    godanswerlist.add(ke);
    if (godanswerlist.size() == slots) godpuzzlecount();
}

void CommandPuzzle::godpuzzlecount() {
    asking = false;
    battle->puzzle.bossballphase = Puzzle::rising;
    battle->puzzle.stopCount();
    mcgodpuzzlebuttonmader->hide();
    mcgodpuzzlemader->setState(counting);
}

// ---- The reckoning

void CommandPuzzle::streakfightercount() {
    replay(*mcstreakfightertextmader, 0);
    showCombo();
    streakfighterindex = 0;
    goOn(comparing, 1);
}

void CommandPuzzle::showCombo() {
    for (const Obj& label : {txtstreakfightercombo, txtstreakfightercomboshadow}) label->setText(numText(commandright));
}

void CommandPuzzle::compare() {
    const int slot = streakfighterindex, command = godcommandlist[slot];
    const bool hit = slot < godanswerlist.size() && godanswerlist[slot] == command;
    commandright = hit ? commandright + 1 : std::max(0, commandright - 1);
    showCombo();
    if (hit) replay(*mcstreakfightertextmader, popping);
    sound(hit ? rightSound : wrongSound);
    showSign(slot, hit ? rightAnswer : wrongAnswer);
    mcgodpuzzlegodcute->setState(hit ? kingLoses : command + 1);
    mcgodpuzzlevorlcute->setState(hit ? vorlWins : vorlLoses);
    replay(*mcgodpuzzlemader, hit ? cheering : jeering);
    replay(*mcgodpuzzlehittedmader, hit);
    goOn(compared, 0.5f);
}

void CommandPuzzle::nextComparison() {
    restFigures();
    if (++streakfighterindex < slots) goOn(comparing, 0.25f);
    else goOn(finishing, 1);
}

void CommandPuzzle::boss6puzzlecount() {
    clearUp();
    battle->puzzle.showPressure(false);
    battle->puzzle.showResult(commandright > 0);
}

void CommandPuzzle::clearUp() {
    asking = false;
    streakfighterphase = waiting;
    mcgodpuzzlemader->setState(closed);
    mcgodpuzzlemader->hide();
}

COMPONENT(CommandPuzzle);
RELAY(CommandPuzzle, godbutton) { self.godbutton(call.number); }
RELAY(parentscript, boss6startpuzzle) { room<CommandPuzzle>().boss6startpuzzle(); }
RELAY(parentscript, streakfighterpopupbutton) { room<CommandPuzzle>().streakfighterpopupbutton(); }
RELAY(parentscript, streakfightergodcutego) { room<CommandPuzzle>().streakfightergodcutego(); }
RELAY(parentscript, streakfightervorlcutego) { room<CommandPuzzle>().streakfightervorlcutego(); }
RELAY(parentscript, streakfightercount) { room<CommandPuzzle>().streakfightercount(); }
RELAY(parentscript, soundstreakfighterstart) { sound(startSound); }
RELAY(parentscript, soundstreakfighterstep) { sound(stepSound); }

}  // namespace battle
