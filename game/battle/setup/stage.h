#pragma once

#include "engine/engine.h"
#include "game/state/stage.h"

namespace battle {

using state::Stage;

constexpr bool isCity(int stage) { return stage < Stage::tutorial; }  // one of the story's, and of the endless mode's

int currentStage();
Data cityRow();  // the current one's, of tables/cities
inline bool inTutorial() { return currentStage() == Stage::tutorial; }

}  // namespace battle
