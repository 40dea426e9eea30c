#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The pointer in the battle: follows the mouse or the newest finger and reports its presses.
class mousescript : public Component {
private:
    void update() override;
    void followButton(Key button, int yetu);
    void cekmousepressed(int yetu, bool ezerpress);
    void tap();
    void holdSpecial();
    void showReach();

    bool okdown[2] = {};  // the press of the left or right button began while the battle was not paused
    int ezerpressnumba = 0;
    float untilSightFades = 0;
};

}  // namespace battle
