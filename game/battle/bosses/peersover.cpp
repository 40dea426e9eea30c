#include "game/battle/bosses/peersover.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"

#include <utility>

namespace battle {

COMPONENT(peersover);

constexpr float widthOfVorl = 2.3f, pace = 0.04f;

float peersover::wantedRise() const {
    if (!battle || !battle->mcvorl) return 0;
    const Object& boss = buildingscript::wearing(object);
    const float hidden = std::max(0.f, widthOfVorl - std::abs(boss.x() - battle->mcvorl->x()));
    return std::clamp(std::min(hidden, View::top() - height * boss.scale().y - boss.y()), least, most);
}

void peersover::picture() {
    const float step = pace * (World::frame() - std::exchange(drawnAt, World::frame()));
    float& rise = object.pose().shiftY;
    rise += std::clamp(wantedRise() - rise, -step, step);
}

}  // namespace battle
