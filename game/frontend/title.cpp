#include "game/frontend/title.h"

#include "game/frontend/embers.h"
#include "game/frontend/mainmenuscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/soundtable.h"

namespace frontend {

using ui::parentscript;
using ui::SoundTable;

static const Template fxmmfireball{"fxmmfireball"};
static const Template fxmmburningflare{"fxmmburningflare"};
static const Template fxmmmeteordust{"fxmmmeteordust"};

static constexpr int meteorSound = 30, puffsAStep = 10;

RELAY(parentscript, metteorbigdone) { ui::tellScene("meteorbigdone"); }
RELAY(mainmenuscript, meteorbigdone) { self.title.meteorbigdone(); }

void Title::begin(std::function<void()> arrived) {
    every(0.01f, [this, arrived = std::move(arrived)] {
        if (scroll()) return;
        posstatic = mcmainmenumader->y();
        arrived();
        Routine::current().stop();
    });
    every(0.04f, [this] { breathe(); });
    every(0.1f, [this] { burn(); });
    every(0.01f, [this] { meteorStep(); });
}

bool Title::scroll() {
    if (hold > 0) runsOut(hold, 0.02f);
    else if (Camera::view().centre().y > mcmainmenupoint->y()) mcmainmenubg->moveBy(0, 0.1f);
    else return false;
    return true;
}

void Title::breathe() {
    const Vec3 at =
        mcmainmenufireballpoint->position() + Vec3{thousandthsBelow(-250, 340), thousandthsBelow(-500, 500)};
    Object& fireball = sendEmber(fxmmfireball, at, *mcmainmenubg, {-0.01f, 0.003f}, thousandthsBelow(750, 1500));
    fireball.setState(Random::below(2));
}

void Title::burn() {
    for (const Obj& point : mcburningflarelist) {
        const Vec3 at = point->position() + Vec3{thousandthsBelow(-500, 500), thousandthsBelow(-250, 250)};
        const bool fireball = Random::half();
        const float rise = fireball ? thousandthsBelow(4, 8) : thousandthsBelow(8, 14);
        sendEmber(fireball ? fxmmfireball : fxmmburningflare, at, *mcmainmenubg, {0, rise}, thousandthsBelow(250, 500));
    }
}

void Title::meteorStep() {
    if (meteorbigphase == 1) {
        shake();
        leaveDust();
    } else if (runsOut(meteorbigcd)) {
        dropMeteor();
    }
}

void Title::dropMeteor() {
    const Box view = Camera::view();
    mcmeteorbigmader->setX(view.left + view.width() * Random::range(50, 130) / 100);
    meteorbigphase = 1;
    mcmeteorbig->setState(1);
    mcmainmenuyellowlineshaking->setState(1);
    SoundTable::playthissound(meteorSound);
    goshake();
}

void Title::meteorbigdone() {
    meteorbigphase = 0;
    meteorbigcd = Random::between(1, 3);
    mcmeteorbig->setState(0);
    mcmainmenumader->setY(posstatic);
}

void Title::shake() {
    const float wanted = mcmainmenumader->y() + screenshakey;
    const float allowed = std::clamp(wanted, posstatic - 1, posstatic);
    mcmainmenumader->setY(allowed);
    if (runsOut(screenshaketime) || allowed != wanted) goshake();
}

void Title::goshake() {
    screenshakey = thousandthsBelow(-100, 100);
    screenshaketime = Random::range(5, 10) / 200.f;
}

void Title::leaveDust() {
    for (int i = 0; i < puffsAStep; ++i) {
        const Vec3 at = mcmeteorbig->position() + Vec3{thousandthsBelow(-500, 200), thousandthsBelow(-1000, 1000)};
        Object& puff = sendEmber(fxmmmeteordust, at, *mcmainmenubg, {0.05f, 0.05f}, thousandthsBelow(250, 500));
        puff.setState(Random::below(3));
        puff.opacity = Random::between(30, 100) / 100.f;
    }
}

}  // namespace frontend
