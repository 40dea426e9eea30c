#include "game/ui/intent.h"

#include "game/ui/btnscript.h"

namespace ui {

constexpr float inSeries = 0.3f;   // seconds from one quick press to the next, at most
constexpr float reaction = 0.2f;   // from seeing a button to pressing it, at least
constexpr float patience = 1;      // who goes on for so long means what is there now
constexpr float trembling = 0.2f;  // units that a hand strays while it clicks

void Intent::press(Key key, Vec2 at, const Obj& thing) {
    const btnscript* button = thing ? thing->find<btnscript>() : nullptr;
    const long now = World::frame(), shown = button ? button->shownSince : 0;
    found = button ? thing->name() : "";

    const bool hasty = now - lastPress < framesOf(inSeries) || now - shown < framesOf(reaction);
    const bool insists = now - std::max(lastHit, shown) >= framesOf(patience);
    const bool waitedForIt = meant.empty() && shown < lastHit;  // it has slid in, or can be pressed at last
    if (!hasty || insists || waitedForIt || key != lastKey || !near(at)) meant = found;

    if (!strays()) lastHit = now;
    lastPress = now;
    lastKey = key;
    place = at - Camera::view().centre();
}

// Who presses on the way to a button means it, unless it has opened under the press.
bool Intent::isFor(const btnscript& button, Vec2 at) const {
    return meant == button.object.name() || ((meant.empty() || !near(at)) && button.shownSince < lastPress);
}

bool Intent::near(Vec2 at) const { return (at - Camera::view().centre() - place).length() < trembling; }

}  // namespace ui
