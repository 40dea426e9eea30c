#include "game/battle/setup/stage.h"

#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {

int currentStage() { return state::splashscript::handover.cityselected; }

Data cityRow() {
    static const Data cities = Content::table("cities");
    return cities[currentStage()];
}

}  // namespace battle
