#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The black bars and the boss's arrival, up to the end of its title card.
class Cinema : public Room {
public:
    NEEDED_PART(mccinematictop);
    NEEDED_PART(mccinematicbot);
    NEEDED_PART(mcbosswarning);
    FIELD(float, cinematicphase, 0);  // 1 the camera pans, 2 the vorl walks in, 3 it has arrived
    float cinematiccamspd = 0, cinematiccamtime = 0;

    void gocinematicbar();
    void gocinematicbardropdown();
    void liftBars();
    void gocinematicmode();   // the boss waits on its road
    void gocinematicmode2();  // the boss comes by itself
    bool arrivalStep();       // each tick; true when the cut-scene takes the rest of it
    void showbosstitleanimation();
    void gobossfight();

private:
    void warnOfBoss(float silence);
    void pan();
    void walkIn();
};

}  // namespace battle
