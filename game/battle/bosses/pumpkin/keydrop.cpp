#include "game/battle/bosses/pumpkin/keydrop.h"

#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/setup.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

const Template fxhalokeyacquired{"fxhalokeyacquired"}, fxbatfly{"fxbatfly"};

constexpr int keyPercent = 6, keySound = 55, batsPerKey = 20;
constexpr float keyRise = 0.06f, forEver = 9999;

}  // namespace

missilescript& releaseBat(Vec3 at, Vec2 step) {
    Object& bat = spawn(fxbatfly, at);
    bat.setState(Random::below(2));
    bat.get<missilescript>().drift(step.x, step.y, forEver);
    return bat.get<missilescript>();
}

void cekhalokeydrop(Vec3 pos) {
    if (Random::below(100) >= keyPercent || inTutorial()) return;
    battle->hud.txtkeygotten->setText(numText(++state::splashscript::handover.halokeyacquired));
    battle->sounds.channelthisaudio(keySound);
    spawn(fxhalokeyacquired, pos).get<missilescript>().drift(0, keyRise, forEver);
    for (int count = 0; count < batsPerKey; ++count) {
        missilescript& bat = releaseBat(pos, {Random::range(-7, 7) / 1000.f, Random::range(40, 70) / 1000.f});
        bat.delay = Random::below(150) / 100.f;
        bat.object.sprite().visible = bat.delay == 0;
    }
}

}  // namespace battle
