#include "game/frontend/selectionsky.h"

#include "game/frontend/embers.h"
#include "game/frontend/vorlselectionscript.h"
#include "game/ui/parentscript.h"

namespace frontend {

using ui::parentscript;

static const Template fxbgthunder{"fxbgthunder"};
static const Template fxbgmeteor{"fxbgmeteor"};
static const Template fxmountainfire{"fxmountainfire"};

RELAY(parentscript, selectbgloaddone) { ui::tellScene("bgloaddone"); }
RELAY(vorlselectionscript, bgloaddone) { self.sky.bgloaddone(); }

void SelectionSky::loadbgact(int act) {
    shownAct = act;
    for (const Obj& effect : mcweather->children()) effect->destroy();
    for (int i = 0; i < mcbglist.size(); ++i) mcbglist[i]->setActive(i == act);
    bgloaddone();
}

void SelectionSky::bgloaddone() {
    bg1wait.stop();
    bg1mountainwait.stop();
    if (shownAct != 0) return;
    awaitStrike();
    bg1mountainwait = every(0.02f, [this] { burnMountains(); });
}

void SelectionSky::awaitStrike() {
    bg1wait = after(Random::range(1, 3), [this] {
        awaitStrike();
        strike(*mcweather);
    });
}

void SelectionSky::strike(Object& weather) {
    const bool meteor = Random::half();
    const Box view = Camera::view();
    const float x = view.left + Random::range(20, 80) / 100.f * view.width();
    if (meteor) spawn(fxbgmeteor, {x, 4.03f}, weather).get<parentscript>().mc1->setState(Random::below(2));
    else spawn(fxbgthunder, {x, 1.88f}, weather);
}

void SelectionSky::burnMountains() {
    for (const Obj& top : mcmountainpointlist) {
        const Vec3 at = top->position() + Vec3{thousandthsBelow(-500, 500), thousandthsBelow(100, 250)};
        if (!Random::half()) continue;
        const float rise = thousandthsBelow(4, 8);
        sendEmber(fxmountainfire, at, *mcweather, {0, rise}, thousandthsBelow(250, 700));
    }
}

}  // namespace frontend
