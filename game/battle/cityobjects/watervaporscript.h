#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// A pick-up. It pops out, then bobs in place (potions) or flies to the vorl, whose touch collects it.
class watervaporscript : public Component {
public:
    std::string tipee;
    std::string beha;  // "spawn", "float", "wait", "sucked"
    float spdx = 0, spdy = 0, selama = 0;
    int healel = 0;  // what it gives
    PART(mc1);

    void gotimer();

private:
    bool isPotion() const { return tipee == "mutation" || tipee == "exp"; }
    void step();
    void drip();
    void popOut();
    void bob();
    void waitForVorl();
    int tipemovementfloat = 0;  // 0 up, 1 down
    float watercd = 0;
};

}  // namespace battle
