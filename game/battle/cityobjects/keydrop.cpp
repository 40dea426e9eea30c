#include "game/battle/cityobjects/keydrop.h"

#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/stage.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

const Template fxhalokeyacquired{"fxhalokeyacquired"}, fxbatfly{"fxbatfly"};

constexpr int keyPercent = 6, keySound = 55, batsPerKey = 20;
constexpr float keyRise = 0.06f, keySeconds = 3, forEver = 9999;

// It is shown over the vorl's face, and then leaves.
void riseToTheFace(missilescript& key) {
    key.moveOn();
    if (key.object.y() <= theVorl().mchead->y() + Moves::current().faceHeight) return;
    if (std::exchange(key.own<bool>(), true)) return;
    key.spdy = 0;
    key.selama = keySeconds;
}

void leave(missilescript& key) {
    key.spdy = keyRise;
    key.selama = forEver;
}

const Drift::Entry keyEntry{"halokey", [](Drift& key) {
                                key.step = riseToTheFace;
                                key.ends.top = true;
                                key.end = leave;
                            }};

// It may set out on the right of the screen.
const Drift::Entry batEntry{"bat", [](Drift& bat) {
                                bat.step = [](missilescript& self) {
                                    self.moveOn();
                                    self.object.sprite().visible = self.delay <= 0;
                                };
                                bat.ends.right = false;
                                bat.ends.top = true;
                            }};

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
