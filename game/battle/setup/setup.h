#pragma once

#include "game/battle/ingamescript.h"
#include "game/state/stage.h"

namespace battle {

// The order in which a battle is set up, and what differs from stage to stage.
// Each room prepares itself; this one only knows who comes when.
class Setup : public Room {
public:
    FIELD(int, pumpkindifficulty, 0);

    void run();

private:
    void takeOverSharedState();
    void borrowMaximumStats();
    void prepareCursor();
    void prepareVorl();
    void buildFirstLands();
};

using state::Stage;

constexpr bool bossWaitsOnRoad(int stage) {
    return stage == Stage::sunnyside || stage == Stage::highkeep || stage == Stage::fossilFalls ||
           stage == Stage::cloudNine;
}
constexpr bool hasPallet(int stage) { return stage == Stage::dustyGulch || stage == Stage::neonHarbor; }
constexpr bool isIndoors(int stage) { return stage == Stage::neonHarbor || stage == Stage::tutorial; }

int currentStage();
inline bool inTutorial() { return currentStage() == Stage::tutorial; }

}  // namespace battle
