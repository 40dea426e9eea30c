#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The boss's health bar, and the white one behind it that catches up.
class BossBar : public Room {
public:
    NEEDED_PART(mcbosshpmader);
    NEEDED_PART(mcbosshp);
    NEEDED_PART(mcbosshpwhite);
    NEEDED_PART(mcbosshpmader2);  // its copy over the shooting game
    NEEDED_PART(mcbosshp2);
    NEEDED_PART(mcbosshpwhite2);

    void adjustbosshp();
    void showHealing(bool healing);

private:
    void bosshptimer();
    void scaleWhite(float share);
    float bosshpwhitetime = 0, bosshpwhitespd = 0;
    Routine bosshpwait;
};

}  // namespace battle
