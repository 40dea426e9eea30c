#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// What the combo phases do to the world: angry skies, burning meteors, the fire behind the city.
class RageSky : public Room {
public:
    void phaseRose(int from, int to);
    void updateskycolor();
    static int anger();                       // 0 calm, 1 the weather gathers, 2 it breaks
    int shown() const { return angerShown; }  // the sky may lag behind the phases

private:
    void goragesky();
    void burnSky();
    void lightFire();
    void shedAsh();

    NEEDED_PART(fxbgfire);
    float vorlrageenvirocd = 0;
    int angerShown = 0;
    Routine vorlrageenvirowait, firewait;
};

}  // namespace battle
