#include "game/battle/setup/stage.h"

namespace battle {

// For a thing that several cities share: its table of states, `by: city`, chooses by the stage.
class CityLook : public Component {
    void awake() override { object.animator().setParameter("city", currentStage()); }
};

COMPONENT(CityLook);

}  // namespace battle
