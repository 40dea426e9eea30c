#pragma once

#include "game/battle/bosses/bossmind.h"

namespace battle {

// The sword robot's mind.
class Boss1 : public BossMind<Boss1> {
public:
    NEEDED_PART(fxsword);
    NEEDED_PART(fxrecharge);
    NEEDED_PART(mcgun);
    NEEDED_PART(pilot);
    FIELD(float, boss1timetemp, 1);  // between the strokes of the present move
    FIELD(int, boss1lastorder, 0);
    float boss1healtime = 0;  // what is left of the power-down

    void activateboss1();
    void boss1goidle();
    void boss1holup();
    void speak();
    void showOff();
    void die();

    // Events of its clips.
    void boss1doneprepslash();
    void boss1doneslash();
    void boss1donepreplazer();
    void boss1move();
    void boss1stop();
    void boss1gokick();
    void boss1donepowerdown();

private:
    void boss1timer();
    void kickWhenHugged();
    void decide();
    void planSummons();
    void summonNext();
    void launchNext();
    void waitToWalk();
    void walk();
    void slashAgain();
    void turnHome();
    void runHome();
    void heal();
    void boss1defaultspd();
    void itungboss1spd();

    float boss1hugtime = 0.1f;
    float reload = 0;  // until the sword strikes again
    int boss1counter = 0;
    List<int> boss1spawnlist;
};

}  // namespace battle
