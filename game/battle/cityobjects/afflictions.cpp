// Stun, frost and fire on a destructible.
#include "game/battle/cityobjects/blows.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/vorl/moves.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"

namespace battle {

using state::splashscript;

namespace {

constexpr float afflictionStep = 0.1f;

void freezeStep(buildingscript& self) {
    if (battle->cinematicmode || !runsOut(self.freezetickfx, afflictionStep)) return;
    self.freezetickfx = Effects::quality() * 0.2f;
    battle->effects.createbuildingburnfx(self.object, "freeze");
}

}  // namespace

void buildingscript::makemestunned(const std::string& namae) {
    if (stunimmunetime != -1) return;
    const BuildingBlows& blows = BuildingBlows::table();
    if (BuildingBlows::any(blows.freezes, namae)) {
        freezewait.stop();
        freezewait = every(afflictionStep, [this] { freezeStep(*this); });
        turncolorcyan();
    }
    stuntime = BuildingBlows::any(blows.lastsForGood, namae) ? 999 : 5;
    // Cars and the spinosaur time their own steps in behaviortime; only the attack routine counts a stun there.
    if (buildingwait) behaviortime = stuntime;
    if (carbeha == "stun") return;
    carbehatemp = carbeha;
    carbeha = "stun";
    statetemp = object.state();
    if (buildingatk > 0) object.setState(0);
}

void buildingscript::endStun() {
    freezewait.stop();
    stuntime = -1;
    carbeha = carbehatemp;
    // Some behaviours wait for an event of the clip that the stun cut off.
    if (buildingatk > 0) object.setState(statetemp);
    resetskincolor(object);
}

void buildingscript::resumeWith(const std::string& behaviour) {
    (carbeha == "stun" ? carbehatemp : carbeha) = behaviour;
}

void buildingscript::makemeburned(int burnouch) {
    burndamage = std::max(burndamage, burnouch);
    turncolorred();
    burnedduration = splashscript::tuning.burnedduration;
    // Begun anew by every flame of a torch, it would never come to its first step.
    if (!burnedwait.running()) burnedwait = every(afflictionStep, [this] { burnStep(); });
}

void buildingscript::burnStep() {
    if (battle->cinematicmode) return;
    // A tenth of the step's length: a burn lasts ten times its duration.
    if (runsOut(burnedduration, 0.01f)) {
        burnedduration = -1;
        if (stuntime != -1 && Moves::current().burnsAndFreezes) turncolorcyan();
        else resetskincolor(object);
        return burnedwait.stop();
    }
    if (runsOut(burntickfx, afflictionStep)) {
        burntickfx = 0.2f;
        battle->effects.createbuildingburnfx(object, "fire");
    }
    if (runsOut(burntick, afflictionStep)) {
        burntick = splashscript::tuning.burnedtick;
        battle->effects.createburned(object, burndamage);
        if (Moves::current().fireSpreads() && runsOut(fireballspew, 0.01f)) {
            fireballspew = 1;
            battle->effects.popdummyfireball(object);
        }
    }
    if (hp < 1) burnedwait.stop();
}

}  // namespace battle
