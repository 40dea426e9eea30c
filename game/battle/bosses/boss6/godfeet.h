#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The king's foot, and the button that the vorl under it must smash to get free.
// The flattening and its damage are a step of the Countdowns.
class GodFeet : public Component {
public:
    enum Look { away, stamping, lifting = 3 };

    NEEDED_PART(mcgodfeet);
    NEEDED_PART(btnsmashstomped);
    FIELD(int, stompedbuttonhp, 0);  // presses still needed

    void godkingstomp();
    void rescalevorlstomped();
    void gostompedminigame();
    void clickstomped();
    void padButton(int entry, bool down);
    void giveUp();  // the vorl has died
    void recall();  // it is gone at once, and reports nothing

private:
    void needPresses(int presses);
    void stompeddone();
    void free();
    void endSmashing();

    Routine followwait, tirewait;
};

}  // namespace battle
