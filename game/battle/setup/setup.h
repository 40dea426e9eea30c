#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The order in which a battle is set up. Each room prepares itself; this one only knows who comes when.
class Setup : public Room {
public:
    void run();

private:
    void takeOverSharedState();
    void borrowMaximumStats();
    void prepareCursor();
    void prepareVorl();
    void buildFirstLands();
};

}  // namespace battle
