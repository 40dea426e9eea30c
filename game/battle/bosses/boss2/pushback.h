#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The train's puzzle: its fist presses a marker to the left, and two buttons push it back until the count runs out.
// The marker's place is in the card's own units, so that every display is as hard.
class PushBack : public Component {
public:
    NEEDED_PART(mcpushmarker);
    NEEDED_PART(mcpushvorl);  // its state is the played vorl, and places the mannequin
    NEEDED_PART(mcpushmannequin);
    NEEDED_PART(btnsmashbig);
    NEEDED_PART(mcpushhandpoint);
    FIELD(bool, boss2onpuchback, false);
    FIELD(int, boss2buttonindex, 0);  // the fist's strength
    Obj btnsmashsmall;

    bool boss2punchnow();  // false over a dead vorl
    void boss2puchback();
    void step();
    void pushbackbigbutton();
    void pushbacksmallbutton();
    void padButton(int entry, bool down);
    void boss2puzzledone();
    void clearUp();

private:
    bool running() const { return boss2onpuchback && !battle->gamepause; }
    void push(float units);
    void createbtnsmashsmall();
    void removeSmallButton();
    void randomwbtnsmashsmall();

    float boss2buttonpoptime = 0, boss2punchashtime = 0, boss2punchshaketime = 0;
    float boss2punchshakeside = 1;
};

}  // namespace battle
