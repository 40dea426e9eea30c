#include "game/battle/vorl/iceshardscript.h"

#include "game/battle/effects/amount.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/vorl/weapon.h"

namespace battle {

COMPONENT(iceshardscript);

static constexpr float recheckSeconds = 0.5f;

void iceshardscript::gotimer(float spd, float atk, const std::string& tipe, int ammoe) {
    armedAs = &Weapon::of(tipe);
    tipeku = tipe;
    shardatk = atk;
    shardspdtemp = spd;
    shardspd = spd * hundredths(20, 49);
    ammo = ammotemp = ammoe;
    recheckstate = false;
    armedAs->armed(*this);
    replenishtime = replenishtimetemp = ammotemp > 0 ? reloadtimetemp / ammotemp : 0;
    run();
}

void iceshardscript::stoparmament() {
    armedAs = nullptr;
    shardwait.stop();
}

// Hiding it, or the vorl, has ended the routine.
void iceshardscript::enabled() {
    if (armedAs) run();
}

void iceshardscript::run() {
    shardwait.stop();
    if (object.active()) shardwait = every(frameSeconds, [this] { shardtimer(); });
}

bool iceshardscript::shoot(bool realshoot) { return icecshardshoot(object, ceilwhole(shardatk), tipeku, realshoot); }

void iceshardscript::shardtimer() {
    if (!battle || battle->cinematicmode || battle->countdowns.onstomped != -1) return;
    const Weapon& kind = *armedAs;
    if (!kind.ready(*this) || !runsOut(recheckstate ? recheckper : shardspd)) return;
    if (kind.act) {
        shardspd = shardspdtemp;
        return kind.act(*this);
    }
    recheckstate = !shoot();
    recheckper = recheckSeconds;
    if (recheckstate) return;
    shardspd = shardspdtemp;
    kind.fired(*this);
}

}  // namespace battle
