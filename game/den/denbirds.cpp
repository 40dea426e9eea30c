/*
 * Keeps birds crossing the backdrop: begin sends one at once and another after a short wait, and
 * each that leaves starts the timer for one successor, so their number does not grow.
 */
#include "game/den/denbirds.h"

#include "game/battle/cityobjects/bgcarscript.h"
#include "game/den/dencamera.h"

namespace den {

static const Template mcburd{"denburd"};

void DenBirds::begin() {
    loadburdtimer();
    createburd();
}

void DenBirds::loadburdtimer() {
    after(static_cast<float>(Random::between(1, 2)), [this] { createburd(); });
}

void DenBirds::createburd() {
    const DenCamera& camera = den().camera;
    Object& bird =
        spawn(mcburd, {camera.mcbgpositionleft->x() - 0.5f, mccloud->y() + Random::between(-250, 249) / 1000.f});
    bird.setState(Random::below(2));
    bird.setParent(*camera.mcbg);
    auto& flight = bird.get<battle::bgcarscript>();
    flight.mcbgpositionright = camera.mcbgpositionright;
    // Set before gocar, so the callback is in place when the flight starts.
    flight.leftTheMap = [this] { loadburdtimer(); };
    flight.gocar("burdmap");
}

}  // namespace den
