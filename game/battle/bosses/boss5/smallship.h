#pragma once

#include "game/battle/ingamescript.h"
#include "game/state/flight.h"

namespace battle {

// The doctor on his rocket chair, a part of the camera. He announces the ship, flies its missile sortie
// and is the target of the shooting game.
class SmallShip : public Component {
public:
    enum Phase {
        away = -1,
        arriving,
        arrived,
        warning,
        wakingTheShip,
        onASortie,
        afterSortie,
        descending,
        waitingToPlay,
        darting,
        hovering,
        climbing,
        gone,
        returning,
        returned,
        leaving,
        spinning = 99  // shot down
    };
    enum Look { cruising, throwing, shotDown };

    NEEDED_PART(mcbossship);
    NEEDED_PART(mcbossshipmarker);
    NEEDED_PART(mcbossshipfxdeath);
    FIELD(int, bosssmallshipphase, away);

    void gobosssmallship(Phase direction);
    void step();
    void dismiss();
    void createbossshipfunnelshot();  // a far missile has left the screen
    void createsmallshipsmoke(bool small);
    static Object& puff(Vec3 from, Vec3 way, float step);

private:
    void wait(Phase phase, float seconds);
    bool flyRightTo(float x);
    bool fly(float stepX, float stepY, bool there);
    void flySortie();
    void launchMissile();
    void dart();
    void spinToTheMiddle();
    void endWait();
    void handOver();
    void determinesmallshipmovement();

    float bosssmallshipwait = 0, smallshipsmoke = 0;
    List<float> bosssmallshiplaunchper;  // the distances left to fly before each missile
    int bosssmallshipmissileke = 0;
    state::Flight smallshipmovement;
};

}  // namespace battle
