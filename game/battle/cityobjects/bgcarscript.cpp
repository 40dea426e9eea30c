#include "game/battle/cityobjects/bgcarscript.h"

#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/view.h"

namespace battle {

COMPONENT(bgcarscript);

void bgcarscript::gocar(const std::string& tipee) {
    tipe = tipee;
    if (tipe == "burd") {
        spdx = thousandths(30, 49);
        spdy = thousandths(-10, 9);
    } else if (tipe == "burdmap") {
        spdx = thousandths(5, 14);
        spdy = thousandths(-5, 4);
    } else {
        spdx = tipe == "car" ? -0.03f : 0.03f;
    }
    carwait = every(frameSeconds, [this] { step(); });
}

void bgcarscript::step() {
    if (tipe == "locomotive") puff();
    object.moveBy(spdx, spdy);
    if (!beyondTheEdge()) return;
    if (leftTheMap) leftTheMap();
    object.destroy();
}

void bgcarscript::puff() {
    if (due(smokecd, Effects::quality() * 0.03f)) battle->effects.createlocomotivesmoke(mc1->position());
}

bool bgcarscript::beyondTheEdge() const {
    if (tipe == "car") return object.x() < View::left() - 1;
    if (tipe == "burdmap") return object.x() > mcbgpositionright->x() + 1;
    return object.x() > View::right() + (tipe == "burd" ? 1 : 2);
}

}  // namespace battle
