#include "game/battle/bosses/givesroom.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"
#include "game/battle/vorl/played.h"

#include <utility>

namespace battle {

COMPONENT(givesroom);

constexpr float backing = 0.04f, returning = 0.012f;  // in a logic frame

Object& givesroom::boss() const { return buildingscript::wearing(object); }

float givesroom::wanted() const {
    if (!battle || !battle->mcvorl) return 0;
    const float lead = boss().x() - battle->mcvorl->x(), roomLeft = View::right() - inSight - boss().x();
    return std::clamp(std::min(distances[Played::vorl()] - lead, roomLeft), 0.f, most);
}

void givesroom::draw(float newAside) {
    aside = newAside;
    object.pose().shiftX = boss().scale().x < 0 ? -aside : aside;  // a shift is mirrored with the boss
}

void givesroom::settle() {
    const float room = wanted();
    boss().moveBy(room, 0);
    draw(aside - room);
}

void givesroom::picture() {
    const float frames = World::frame() - std::exchange(drawnAt, World::frame());
    draw(aside + std::clamp(wanted() - aside, -returning * frames, backing * frames));
}

CONTENT_CHECK(givesroom) {
    for (const auto& [name, object] : Check::allObjects())
        if (const Data distances = object["givesroom"]["distances"]; distances && distances.size() < Vorl::count)
            check.complain(distances, "a vorl lacks its distance");
}

}  // namespace battle
