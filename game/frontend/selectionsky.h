#pragma once

#include "engine/engine.h"

namespace frontend {

// The backdrops of the selection screen. In the first act the sky throws thunder and meteors, and
// two mountains burn.
class SelectionSky : public Room {
public:
    void loadbgact(int act);
    void bgloaddone();                    // starts the weather anew, if this act has any
    static void strike(Object& weather);  // a meteor or a thunder

private:
    void awaitStrike();
    void burnMountains();

    PARTS(mcbglist);
    PARTS(mcmountainpointlist);
    NEEDED_PART(mcweather);  // holds what the first act spawns
    int shownAct = 0;
    Routine bg1wait, bg1mountainwait;
};

}  // namespace frontend
