#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The pages that explain the controls. The battle is paused while one is up.
class HelpPages : public Room {
public:
    NEEDED_PART(mctutorialmader);
    NEEDED_PART(mctutorialpages);
    FIELD(int, basictutorialindex, 0);

    void showtutorial();       // the vorl's own pages; the last one starts play
    void showbasictutorial();  // the next of the sets that all vorls share, while there is one
    void nextutorial();
    bool shown() const { return mctutorialmader->active(); }

private:
    void open(const std::string& kind, Data set);
    void showPage();
    std::string tipetutorial;
    Data pages;
    int tutorialindex = 0;
    Obj page;
};

}  // namespace battle
