#include "game/battle/effects/missilescript.h"

#include "game/battle/ingamescript.h"
#include "game/state/flight.h"

#include <map>
#include <set>

namespace battle {
namespace {

std::map<std::string, Drift>& allKinds() {
    static std::map<std::string, Drift> kinds;
    return kinds;
}

bool leftTheScreen(const Object& object, const Drift& kind) {
    const Box view = Camera::view();
    const Vec3 at = object.position();
    return (at.x < view.left - 1 && kind.ends.left) || (at.x > view.right + 1 && kind.ends.right) ||
           (at.y > view.top + 1 && kind.ends.top) || (at.y < view.bottom - 1 && kind.ends.bottom);
}

}  // namespace

COMPONENT(missilescript);
OPERATION(missilescript, gotimer);

Drift::Entry::Entry(const char* tipe, void (*fill)(Drift&), Entries::Place place) {
    if (Entries::claim(std::string("the entry for the drifting effect ") + tipe, place)) fill(allKinds()[tipe]);
}

const Drift& Drift::of(const std::string& tipe) {
    static const Drift plain;
    const auto found = allKinds().find(tipe);
    return found == allKinds().end() ? plain : found->second;
}

void missilescript::gotimer() {
    kind = &Drift::of(battle ? tipe : "");
    missilewait.stop();
    missilewait = every(frameSeconds, [this] { missiletimer(); });
}

void missilescript::drift(float stepX, float stepY, float seconds) {
    spdx = stepX;
    spdy = stepY;
    selama = seconds;
    gotimer();
}

void missilescript::aim(Vec3 from, Vec3 to, float speed) {
    const state::Flight flight = state::calculatemissilespeed(from, to, speed);
    spdx = flight.x;
    spdy = flight.y;
    selama = flight.seconds;
}

void missilescript::moveOn() {
    if (delay > 0) runsOut(delay);
    else object.moveBy(spdx, spdy);
}

void missilescript::missiletimer() {
    const bool waits = delay > 0;
    kind->step(*this);
    if (waits) return;
    if (battle && leftTheScreen(object, *kind)) return kind->edge(*this);
    if (runsOut(selama)) kind->end(*this);
}

CONTENT_CHECK(drifts) {
    std::set<std::string> used;
    for (const Data object : Content::templates()) {
        const Data tipe = object["missilescript"]["tipe"];
        if (tipe && !allKinds().contains(tipe.text()))
            check.complain(tipe, "no drifting effect has entered itself as '" + tipe.text() + "'");
        used.insert(tipe.text());
    }
    for (const auto& [tipe, kind] : allKinds())
        if (!used.contains(tipe))
            check.complaints.push_back("no template's missilescript is of the tipe '" + tipe + "'");
}

}  // namespace battle
