#include "game/ui/intent.h"

#include "engine/input/pointer.h"
#include "game/ui/btnscript.h"

namespace ui {
namespace {

constexpr float reaction = 0.2f;    // seconds from seeing a button to pressing it, at least
constexpr float inSeries = 0.3f;    // from one quick press to the next, at most
constexpr float patience = 1;       // who goes on for so long means what is there now
constexpr float pixel = 0.01f;      // units
constexpr float stillRests = 0.2f;  // units that a hand strays while it clicks
constexpr Vec2 farAway{-1000, -1000};

std::string nameOf(const btnscript* button) { return button ? button->object.name() : ""; }

std::string nameAt(Vec2 place) {
    const Object* thing = Pointer::objectAt(Camera::view().centre() + place);
    return thing ? nameOf(thing->find<btnscript>()) : "";
}

}  // namespace

// What a resting cursor meets, or would have met, has come up by itself. Who moves means what he moves to, unless that
// has opened under his press.
void Intent::follow(const btnscript* button, Vec2 at) {
    if (nameOf(button) != under) {
        under = nameOf(button);
        const bool byItself = (at - place).length() < pixel || nameAt(place) == under;
        if (byItself) cameUp = World::frame();
        cameUpAt = byItself ? place : farAway;
    }
    const bool wasThere = !pressing || !button || button->shownSince < lastPress;
    if (wasThere && (at - cameUpAt).length() > stillRests) meant = under;
    place = at;
}

void Intent::follow(Key key) {
    pressing = Input::held(key);
    if (!Input::pressed(key)) return;
    const long now = World::frame(), known = now - cameUp, rested = now - lastPress;
    if (known >= framesOf(patience) || (known >= framesOf(reaction) && rested >= framesOf(inSeries))) meant = under;
    lastPress = now;
}

void Intent::startAnew() {
    under.clear();
    meant.clear();
}

bool Intent::isFor(const Object& button) const { return meant == button.name(); }

}  // namespace ui
