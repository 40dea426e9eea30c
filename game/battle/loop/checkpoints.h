#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// How far the player has come; in an endless run, how hard the city has become.
class Checkpoints : public Room {
public:
    FIELD(bool, donereachcheckpoint, false);  // the one that is on the screen
    FIELD(int, endlesslevel, 0);
    float endlesspowerper = 0.4f;

    void checkpointreached(Object& obje);
    int percent() const {
        return static_cast<int>(std::lround(endlesspowerper * static_cast<float>(endlesslevel) * 100));
    }

private:
    void raiseDifficulty();
};

}  // namespace battle
