#include "game/den/bubbles.h"

#include "game/battle/effects/amount.h"
#include "game/battle/effects/missilescript.h"
#include "game/den/dencamera.h"
#include "game/den/pet.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace den {
namespace {

using battle::hundredths;
using battle::missilescript;

const Template mcbubble{"mcbubble"}, fxwaterbubble{"fxwaterbubble"};

constexpr int azurath = 1, bubblesPerWave = 4;
constexpr float secondsBetweenWaves = 0.1f;

}  // namespace

RELAY(upgradescript, gobubble) { self.bubbles.gobubble(); }

void Bubbles::begin() {
    if (state::splashscript::handover.vorlused != azurath) return;
    every(secondsBetweenWaves, [this] {
        for (int bubble = 0; bubble < bubblesPerWave; ++bubble) createWaterBubble();
    });
}

void Bubbles::gobubble() {
    bubbleamount = Random::between(7, 9);
    bubblewait.stop();
    bubbletimer();
}

void Bubbles::bubbletimer() {
    bubblewait = after(hundredths(1, 9), [this] {
        createbubble();
        if (--bubbleamount > 0) bubbletimer();
    });
}

void Bubbles::createbubble() {
    Object& bubble = spawn(mcbubble, den().pet.baby->part("mcbubblespot")->position(), *den().camera.mcbg);
    bubble.setState(Random::between(0, 2));
    const Vec2 step{hundredths(30, 44) / 10, hundredths(5, 14) / 10};
    bubble.get<missilescript>().drift(step.x, step.y, hundredths(3, 8) * 10);
}

void Bubbles::createWaterBubble() {
    const Box view = Camera::view();
    const Vec3 at{std::lerp(view.left, view.right, hundredths(0, 99)), mcbgpositionbot->y()};
    Object& bubble = spawn(fxwaterbubble, at, *den().camera.mcbg);
    const float rise = hundredths(5, 14) / 10;
    bubble.get<missilescript>().drift(0, rise, hundredths(150, 399));
    bubble.opacity = hundredths(30, 99);
    bubble.setState(Random::between(0, 1));
}

}  // namespace den
