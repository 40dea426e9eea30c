#include "game/battle/bosses/boss6/godcloud.h"

#include "game/battle/bosses/boss6/boss6.h"
#include "game/battle/bosses/boss6/godfeet.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/cityobjects/vehicles.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/pools.h"
#include "game/battle/setup/stage.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/ui/parentscript.h"

namespace battle {
namespace {

using ui::parentscript;

constexpr int lastVisitedLand = 44, standUpSound = 25;
constexpr float clockStep = 0.1f, never = -1, visiting = 999999;

}  // namespace

void GodCloud::start() {
    if (currentStage() != Stage::cloudNine) return;
    resetgodcloudtime();
    every(clockStep, [this] { clock(); });
}

void GodCloud::resetgodcloudtime() { godcloudtime = Random::between(40, 59); }

void GodCloud::clock() {
    if (godcloudtime == never) return;
    if (battle->lands.vorlpositionland > lastVisitedLand && !state::splashscript::handover.endlessmode) {
        godcloudtime = never;
    } else if (godcloudtime != visiting && runsOut(godcloudtime, clockStep)) {
        godcloudtime = visiting;
        arrive();
    }
}

void GodCloud::arrive() {
    mcgodcloud->show();
    mcgodcloud->setState(arriving);
    mcgodcloud->animator().restart();
    mcgodcloudking->setState(seated);
}

void GodCloud::bringTheKing() {
    recallFootAndHand();
    arrive();
}

void GodCloud::recallFootAndHand() {
    room<GodFeet>().recall();
    removeHand();
}

void GodCloud::determinegodcloudactivity() {
    battle->sounds.channelthisaudio(standUpSound);
    if (battle->fight.bosstitlealreadyshown) mcgodcloudking->setState(comingDown);
    else mcgodcloudking->setState(Random::half() ? sendingFoot : sendingHand);
}

void GodCloud::kingcloudbye() {
    mcgodcloud->setState(leaving);
    resetgodcloudtime();
}

void GodCloud::goactivateboss6() {
    godcloudtime = never;
    mcgodcloud->setState(leaving);
    Boss6::king().activateboss6();
}

void GodCloud::godfeetdone() {
    if (battle->fight.onbossfight) Boss6::king().boss6backtop();
    else mcgodcloudking->setState(afterFoot);
}

// ---- The hand. It moves and hits like any vehicle.

void GodCloud::godkinghand() {
    const Vec3 at{View::right(), battle->mcvorl->y()};
    hand = spawn(battle->kinds.humanlinkagelist[UnitKind::godHand][0], at);
    battle->vehicles.datathisobject(*hand, UnitKind::godHand, at.x, 0, at);
    handwait.stop();
    handwait = every(frameSeconds, [this] { watchHand(); });
}

// Beaten, retired or past the vorl: however it goes, the king must hear of it.
void GodCloud::watchHand() {
    if (hand && hand->collider().bounds().right >= View::left()) return;
    removeHand();
    godhanddone();
}

void GodCloud::removeHand() {
    handwait.stop();
    if (hand) battle->pools.destroythisbuilding(hand->get<buildingscript>().buildingno);
    if (hand) hand->destroy();
}

void GodCloud::godhanddone() {
    if (battle->fight.onbossfight) Boss6::king().boss6backright();
    else mcgodcloudking->setState(afterHand);
}

COMPONENT(GodCloud);
RELAY(parentscript, kingcloudstandup) { room<GodCloud>().mcgodcloudking->setState(GodCloud::standingUp); }
RELAY(parentscript, kingclouddonestand) { room<GodCloud>().determinegodcloudactivity(); }
RELAY(parentscript, kingclouddonetop) { room<GodFeet>().godkingstomp(); }
RELAY(parentscript, kingclouddoneright) { room<GodCloud>().godkinghand(); }
RELAY(parentscript, kingbossshowup) { room<GodCloud>().goactivateboss6(); }
RELAY(parentscript, kingcloudbye) { room<GodCloud>().kingcloudbye(); }
RELAY(parentscript, godfeetdone) { room<GodCloud>().godfeetdone(); }

}  // namespace battle
