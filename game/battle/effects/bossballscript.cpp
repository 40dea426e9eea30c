#include "game/battle/effects/bossballscript.h"

#include "game/battle/bosses/puzzle.h"
#include "game/battle/effects/amount.h"

namespace battle {
namespace {

enum BallPhase { risingSlowly, risingFast, fromTheRight, fromTheLeft };

float pixels(int first, int last) { return static_cast<float>(Random::between(first, last)); }

}  // namespace

COMPONENT(bossballscript);
OPERATION(bossballscript, gostart);

void bossballscript::enabled() {
    gostart();
    every(frameSeconds, [this] { skilltimer(); });
}

void bossballscript::gostart() {
    meball = battle ? battle->puzzle.bossballphase : -1;
    object.setState(Random::below(2));
    object.sprite().color.a = hundredths(30, 99);
    if (meball == fromTheRight) {
        place = {721, pixels(-200, 199)};
        speed = {pixels(-49, -30), 0};
    } else if (meball == fromTheLeft) {
        place = {-732, pixels(-200, 199)};
        speed = {pixels(30, 49), 0};
    } else {
        place = {pixels(-630, 629), -212};
        speed = {0, meball == risingSlowly ? pixels(6, 13) : meball == risingFast ? pixels(30, 49) : 0};
    }
    show();
}

void bossballscript::skilltimer() {
    place = place + speed;
    if (place.y >= 270 || (meball == fromTheRight && place.x <= -733) || (meball == fromTheLeft && place.x >= 733))
        gostart();
    else show();
}

void bossballscript::show() { object.setLocalPosition({place.x / 100, place.y / 100, object.localPosition().z}); }

}  // namespace battle
