#include "game/battle/bosses/bar.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"

namespace battle {
namespace {

constexpr float catchUpSteps = 20;
constexpr Color hurt = Color::bytes(0xff, 0x3b, 0x30), healed = Color::bytes(0x4b, 0xe8, 0x5a);

}  // namespace

void BossBar::adjustbosshp() {
    const buildingscript& boss = battle->fight.boss();
    const float share = std::clamp(static_cast<float>(boss.hp) / boss.hptemp, 0.f, 1.f);
    showHealing(share > mcbosshp->scale().x);
    mcbosshp->setScaleX(share);
    mcbosshp2->setScaleX(share);
    bosshpwhitetime = catchUpSteps;
    bosshpwhitespd = (share - mcbosshpwhite->scale().x) / catchUpSteps;
    bosshpwait.stop();
    bosshpwait = every(0.01f, [this] { bosshptimer(); });
}

void BossBar::bosshptimer() {
    if (--bosshpwhitetime > 0) return scaleWhite(mcbosshpwhite->scale().x + bosshpwhitespd);
    showHealing(false);
    scaleWhite(mcbosshp->scale().x);
    bosshpwait.stop();
}

void BossBar::showHealing(bool healing) {
    mcbosshp->sprite().color = mcbosshp2->sprite().color = healing ? healed : hurt;
}

void BossBar::scaleWhite(float share) {
    for (const Obj& bar : {mcbosshpwhite, mcbosshpwhite2}) bar->setScaleX(std::clamp(share, 0.f, 1.f));
}

}  // namespace battle
