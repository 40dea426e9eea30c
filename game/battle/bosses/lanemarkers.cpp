#include "game/battle/bosses/lanemarkers.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"

namespace battle {

static const Template mcboss2shotmarker{"mcboss2shotmarker"}, fxlaneblast{"fxlaneblast"};
static constexpr int laneCount = 5, blastSound = 77;

COMPONENT(LaneMarkers);

// It rises out of the screen and comes down on its lane.
static void flyFunnelShot(hitcolliderscript& shot) {
    shot.moveOn();
    if (shot.object.y() < View::top()) return;
    shot.comeDown(LaneMarkers::laneX(shot.own<LaneMarkers::Shot>().aimke));
    shot.spdx = 0;
}
static const AttackKind::Entry shotEntry{"funnelshot", [](AttackKind& shot) { shot.step = flyFunnelShot; }};
static const AttackSteps words{
    {"laneblast", [](const Impact& impact) { LaneMarkers::blast(impact.at, impact.attack.wholeDamage()); }},
    {"cleanupboss2marker", [](const Impact&) { room<LaneMarkers>().cleanupboss2marker(); }}};

float LaneMarkers::laneX(int lane) { return View::left() + state::splashscript::tuning.funnelshotdistance * lane; }

void LaneMarkers::determinefunnelshottarget() {
    const buildingscript& boss = battle->fight.boss();
    const int wanted = boss.hp >= boss.hptemp ? 2 : 3;
    lanes.clear();
    while (lanes.size() < wanted)
        if (const int lane = Random::between(1, laneCount); !lanes.contains(lane)) lanes.add(lane);
    for (const int lane : lanes) mark(laneX(lane));
}

void LaneMarkers::launch(Object& missile, int lane, int damage) {
    constexpr int nearestRoad = 3;
    hitcolliderscript& shot = missile.get<hitcolliderscript>();
    shot.own<Shot>().aimke = lane;
    shot.spdx = thousandths(-10, 9);
    shot.spdy = 0.1f;
    shot.selama = 999;
    shot.dotoroad = nearestRoad;
    shot.goboss2funnelshot(damage);
}

Object& LaneMarkers::mark(float x) {
    Object& marker = spawn(mcboss2shotmarker, {x, View::bottom() + View::uisize + 1}, Camera::object());
    mcboss2markerlist.add(marker);
    return marker;
}

void LaneMarkers::cleanupboss2marker() {
    for (const Obj& marker : mcboss2markerlist)
        if (marker) marker->destroy();
    mcboss2markerlist.clear();
}

void LaneMarkers::blast(Vec3 at, int damage) {
    battle->sounds.channelthisaudio(blastSound);
    const Template* landing = room<LaneMarkers>().landing;
    Object& blast = spawn(landing ? *landing : fxlaneblast, at);
    blast.get<bulletscript>().damage = damage;
    for (int i = 0; i < 3; ++i) {
        battle->effects.createdebrisrubble(blast, at);
        battle->effects.createfxdustlightinggenerator(at);
    }
}

}  // namespace battle
