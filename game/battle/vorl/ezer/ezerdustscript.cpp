#include "game/battle/vorl/ezer/ezerdustscript.h"

#include "game/battle/effects/amount.h"

namespace battle {

COMPONENT(ezerdustscript);
OPERATION(ezerdustscript, gorand);

void ezerdustscript::enabled() {
    gorand();
    every(frameSeconds, [this] { step(); });
}

void ezerdustscript::gorand() {
    const bool black = object.nameHas("mcblack");
    const bool showcase = Scenes::current() == "vorl selection", fighting = Scenes::current() == "ingame";
    Vec3 offset;
    if (showcase) {
        const int reach = black ? 100 : 75;
        offset = {hundredths(-reach, reach - 1), hundredths(-reach, reach - 1)};
    } else if (fighting) {
        const int reach = black ? 50 : 40;
        offset = {hundredths(-reach, -1), hundredths(-reach, reach - 1)};
    }
    object.setLocalPosition(offset);
    object.setState(Random::below(black ? 5 : 3));
    if (!black && (showcase || fighting)) object.sprite().lit = Random::half();
    phase = Phase::fadeIn;
    spdappear = hundredths(5, 19);
}

void ezerdustscript::step() {
    float& alpha = object.sprite().color.a;
    switch (phase) {
        case Phase::fadeIn:
            alpha = std::min(1.f, alpha + spdappear);
            if (alpha < 1) return;
            phase = Phase::hold;
            spdappear = hundredths(30, 69);
            return;
        case Phase::hold:
            if (!runsOut(spdappear)) return;
            phase = Phase::fadeOut;
            spdappear = hundredths(5, 29);
            return;
        case Phase::fadeOut:
            alpha = std::max(0.f, alpha - spdappear);
            if (alpha <= 0) phase = Phase::restart;
            return;
        case Phase::restart: return gorand();
    }
}

}  // namespace battle
