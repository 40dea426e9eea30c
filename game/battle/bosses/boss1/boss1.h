#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class buildingscript;

// The sword robot's mind: a table from `boss1beha` to what it does in each step and when its
// countdown has run out. Its clips move it on from the states that have no countdown.
class Boss1 : public Component {
public:
    NEEDED_PART(fxsword);
    NEEDED_PART(fxrecharge);
    NEEDED_PART(mcgun);
    NEEDED_PART(pilot);
    FIELD(float, boss1timetemp, 1);  // between the strokes of the present move
    FIELD(int, boss1lastorder, 0);
    float boss1time = 0;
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
    struct Rules {
        void (Boss1::*eachStep)() = nullptr;
        void (Boss1::*atExpiry)() = nullptr;
    };
    void boss1timer();
    void become(const char* behaviour, int look);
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
    buildingscript& body() const;
    float healthShare() const;

    float boss1hugtime = 0.1f;
    int boss1counter = 0;
    List<int> boss1spawnlist;
};

}  // namespace battle
