#include "game/battle/effects/effects.h"
#include "game/battle/ingamescript.h"

namespace battle {

// The way out of the tutorial stage. It draws cubes in for as long as it stands.
class timeportal : public Component {
    void enabled() override {
        every(0.05f, [this] { battle->effects.createtimeportalcube(object); });
    }
};
COMPONENT(timeportal);

}  // namespace battle
