#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Pumpkin Hollow: the pumpkin comes down, 3-2-1, and has to be smashed in 40 seconds while ghosts and bats fly by.
// It is a boss without a boss fight: no story, no card, and `onbossfight` stays off.
class Pumpkin : public Component {
public:
    FIELD(int, pumpkindifficulty, 0);
    FIELD(float, pumpkintimer, -1);  // the fight's clock; after the kill, the time to the stage's end

    void createbosspumpkin();
    void fightpumpkinnow();
    void bosspumpkinflyaway() { flight = Flight::rising; }

    void takeHit(int damage, Vec3 point);
    void pumpkinbossdead(Vec3 struckAt);
    void ghostFell(Object& ghost);

private:
    static constexpr float ticker = 0.1f;

    enum class Flight { none, waiting, falling, rising, gone };

    void awake() override;
    void update() override;  // the flights, which no pause stops
    void pass();
    void count();
    void beginFight();
    void sendGhosts();
    static void retireGhosts();
    void sendBats();
    void runClock();
    void timeOut();
    void rainCandy();
    void createpumpkinhit();
    void createhalloweentimebonus(Vec3 pos);
    bool fighting() const;

    NEEDED_PART(mccountdown);
    NEEDED_PART(txtcountdown);
    NEEDED_PART(mctimermader);
    NEEDED_PART(txtpumpkintimer);
    Flight flight = Flight::none;
    long markedAt = 0;         // the frame of the last hit's mark
    int countdownnumber = -1;  // on the screen; -1 outside the count
    float countdowntimer = 0, secondsAbove = 0;
    float pumpkinsummonghostper = 5, pumpkinsummonbatper = 0, pumpkinraintime = -1;
    List<int> pumpkinghostlist;  // of the wave, still to come
};

}  // namespace battle
