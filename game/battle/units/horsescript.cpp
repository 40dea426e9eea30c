#include "game/battle/units/horsescript.h"

#include "game/battle/effects/amount.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/view.h"

namespace battle {

COMPONENT(horsescript);

void horsescript::gohorse() {
    object.setState(1);
    const bool flies = object.nameHas("wingsaur");
    spdy = flies ? thousandths(30, 59) : 0;
    spdx = flies ? thousandths(35, 49) : 0.04f;
    horsewait = every(frameSeconds, [this] { horsetimer(); });
}

void horsescript::horsetimer() {
    object.moveBy(spdx, spdy);
    battle->march.takeAlong(object);  // a ride is as fast as a mount, which would gallop on one spot of the screen
    // A charging vorl can outrun it.
    if (object.x() > View::right() + 1 || object.x() < View::left() - 3) object.destroy();
}

}  // namespace battle
