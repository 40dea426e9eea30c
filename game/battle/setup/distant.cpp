#include "game/battle/loop/ragesky.h"
#include "game/battle/loop/view.h"

#include <cmath>

namespace battle {

// Scenery far behind a piece of road: it goes along with the view, so that neighbouring pieces show one picture.
class Distant : public Component {
public:
    FIELD(float, drift, 0);       // the share of the view's way by which it falls behind
    FIELD(float, repeats, 1);     // the width after which its picture begins again
    FIELD(bool, weather, false);  // its state follows the sky's

private:
    void update() override {
        if (weather) object.setState(battle->ragesky.shown());
    }

    void picture() override {
        const float behind = View::centre() * drift;
        object.pose().shiftX = View::centre() - (behind - repeats * std::floor(behind / repeats)) - object.x();
    }
};

COMPONENT(Distant);

}  // namespace battle
