#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// What holds, frees and kicks the vorl, and the two buttons that drive it by hand.
// The steps themselves are taken by March.
class Walking : public Room {
public:
    FIELD(std::string, vorlbeha);  // "walk", "kicked" or "minikicked"
    FIELD(float, vorlbehaduration, 0);
    FIELD(bool, cantwalk, false);    // in the street clear it by Holds::walkOn, or the vorl walks through walls
    FIELD(int, bosshug, 0);          // bodies pressing against the boss
    FIELD(int, palletmovefront, 0);  // 1 forward, -1 back
    FIELD(bool, palletstart, false);
    FIELD(bool, onfreemovement, false);
    NEEDED_PART(btnpalletforward);
    NEEDED_PART(btnpalletbackward);

    bool kicked() const { return vorlbeha == "kicked" || vorlbeha == "minikicked"; }
    void govorlbeha(const std::string& beha);
    void bosshugadjust(int yetu);
    void cekvorlbodyblocked(Object& objtabrak);
    void cekvorlbodynotblocked(Object& objtabrak);
    void gopalletforward(int moveto);
    void prepalletforward();
    void prepalletbackward();
    void createbtnpallet();
    void lightArrows();
    void soundStep();

private:
    void pressPalletButton(Object& pressed, int moveto);
    void startRide();
    void steer(int moveto);
    long stepsQuietUntil = 0;
};

}  // namespace battle
