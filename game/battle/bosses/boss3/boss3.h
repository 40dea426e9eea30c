#pragma once

#include "game/battle/bosses/bossmind.h"

namespace battle {

// The archmage's mind. His moves stand in waves.cpp, circle.cpp and trick.cpp, his puzzle in cardpuzzle.cpp.
class Boss3 : public BossMind<Boss3> {
public:
    enum Look { conjuring, casting, hovering, vanishing, appearing, dying };

    PARTS(mceyes);
    NEEDED_PART(mccircleblue);
    NEEDED_PART(mcboss3lazer);
    NEEDED_PART(mcboss3lazerbullet);
    NEEDED_PART(beam);
    NEEDED_PART(splash);
    FIELD(int, boss1lastorder, 0);
    List<Obj> boss3rocklist, fakeonelist;

    void create(Object& road);
    void showOff();
    void boss3idle();
    void die();

    bool holdsCircle() const;

private:
    enum Direction { down = -1, up = 1 };

    void activateboss3();
    void boss3timer();
    void descend();
    void reload();
    void shoot();
    void hover();
    void boss3determinemovespd();
    void boss3determineskill();
    void approach();
    void rest();
    void hoverAgain();
    float line() const;  // no vorl may come nearer
    void keepVorlInFront();

    // waves.cpp
    void makeRocks();
    void beginWaves();
    void raiseRocks();
    void nextWave();
    void sinkRocks();
    void stopVorlAtRocks();
    void planArmy();
    void nextKnight();
    bool summonNext();  // true after the last one

    // circle.cpp
    void planCircle();
    void nextWizard();
    void circleStep();
    void pulseLaser(int wizards);
    void aimBeam();
    void heal(int wizards);
    void switchCircleOff();
    void endCircle();
    static void dismissWizards();

    // trick.cpp
    void makeCopies();
    void vanish();
    void sortfakeone();
    void armCopies();
    void trickStep();
    void endTrick();
    void comeHome();
    void showHimself();

    int tenthsLost() const;  // of his health, taken upward
    int byHealth(int healthy, int hurt, int desperate) const;
    float homeHeight() const;

    Obj objroad;
    Direction boss3direction = down;
    int boss1counter = 0;  // waves left, or steps that the blue circle will wait for a wizard
    int boss1hugtime = 0;  // steps for which wizards have been casting
    List<int> boss1spawnlist;
    Vec3 bossposasli;
    bool holdsVorl = false;
};

}  // namespace battle
