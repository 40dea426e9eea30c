#pragma once

#include "game/battle/ingamescript.h"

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

// The stages that rules single out; 0 to 5 are the story cities.
inline constexpr int tutorialStage = 6, halloweenStage = 7, stageCount = 8;
constexpr bool bossWaitsOnRoad(int stage) { return stage == 0 || stage == 2 || stage == 3 || stage == 5; }
constexpr bool hasPallet(int stage) { return stage == 1 || stage == 4; }
constexpr bool isIndoors(int stage) { return stage == 4 || stage == tutorialStage; }

int currentStage();
inline bool inTutorial() { return currentStage() == tutorialStage; }

}  // namespace battle
