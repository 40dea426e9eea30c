#include "game/battle/bosses/boss5/smallship.h"

#include "game/battle/bosses/boss5/boss5.h"
#include "game/battle/bosses/boss5/shootinggame.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/lanemarkers.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/story.h"
#include "game/battle/loop/tick.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/hitcolliderscript.h"

namespace battle {
namespace {

const Template fxbossshipfarmissile{"fxbossshipfarmissile"}, mcboss2missilefunnel{"mcboss2missilefunnel"};
const Template fxshippuff{"fxshippuff"};

enum Sound { launchSound = 68, whooshSound = 192 };
constexpr int missileDamage = 500, nearestRoad = 3, smallestPuff = 2;
constexpr float flightStep = 0.08f, dartStep = 0.2f, hoverSeconds = 0.5f;
constexpr float seatBelowShip = 0.4f;  // as drawn
constexpr Color redSmoke = Color::bytes(0xff, 0x5a, 0x4a), yellowSmoke = Color::bytes(0xff, 0xdc, 0x5a);

const TickSteps steps{{"smallship", [](ingamescript&) { room<SmallShip>().step(); }}};

Boss5& ship() { return battle->fight.mcboss->get<Boss5>(); }

const Drift::Entry missileEntry{"farmissile", [](Drift& missile) {
                                    missile.ends.top = true;
                                    missile.edge = [](missilescript& self) {
                                        room<SmallShip>().createbossshipfunnelshot();
                                        self.object.destroy();
                                    };
                                }};

}  // namespace

void SmallShip::gobosssmallship(Phase direction) {
    Object& chair = *mcbossship;
    const bool playing = direction == descending;
    chair.show();
    chair.setState(playing ? throwing : cruising);
    chair.collider().setEnabled(playing);
    mcbossshipmarker->hide();
    battle->sounds.channelthisaudio(whooshSound);
    bosssmallshipphase = direction;
    if (playing) chair.moveTo(View::centre(), View::top() + 2);
    else if (direction != wakingTheShip) chair.moveTo(View::left() - 1, View::top() - 1.5f);
    if (direction != onASortie) return;

    room<LaneMarkers>().cleanupboss2marker();
    bosssmallshipmissileke = 0;
    const float width = View::right() - View::left() - 2;
    bosssmallshiplaunchper = {0.4f * width, 0.6f * width, 0.87f * width};
}

void SmallShip::dismiss() {
    bosssmallshipphase = away;
    mcbossship->hide();
}

void SmallShip::wait(Phase phase, float seconds) {
    bosssmallshipphase = phase;
    bosssmallshipwait = seconds;
}

void SmallShip::step() {
    switch (bosssmallshipphase) {
        case away:
        case gone: return;
        case arriving:
            if (flyRightTo(View::centre())) wait(arrived, 1);
            return;
        case returning:
            if (flyRightTo(View::centre())) wait(returned, 0);
            return;
        case wakingTheShip:
        case leaving:
            if (flyRightTo(View::right() + 1)) handOver();
            return;
        case onASortie: return flySortie();
        case spinning: return spinToTheMiddle();
        case descending:
            if (fly(0, -flightStep, mcbossship->y() - flightStep < View::middle())) wait(waitingToPlay, 1);
            return;
        case climbing:
            if (!fly(0, flightStep, mcbossship->y() + flightStep >= View::top() + 1)) return;
            bosssmallshipphase = gone;
            return room<ShootingGame>().closePanel();
        case darting: room<ShootingGame>().boss5minigameshoot(); return dart();
        case hovering: room<ShootingGame>().boss5minigameshoot(); break;
        case arrived:
        case warning:
        case returned: createsmallshipsmoke(true); break;
    }
    if (runsOut(bosssmallshipwait)) endWait();
}

void SmallShip::endWait() {
    switch (bosssmallshipphase) {
        case arrived: battle->cinema.gocinematicmode2(); return wait(warning, 3);
        case warning:
            bosssmallshipphase = away;
            battle->sounds.soundbgmwarningboss->sound().stop();
            battle->cinema.mcbosswarning->hide();
            return battle->story.gostory(false);
        case afterSortie: return handOver();
        case waitingToPlay: room<ShootingGame>().openFire(); return determinesmallshipmovement();
        case hovering: return determinesmallshipmovement();
        case returned: ShootingGame::freeVorl(); bosssmallshipphase = leaving;
    }
}

// The engine is heard until it is `there`.
bool SmallShip::fly(float stepX, float stepY, bool there) {
    mcbossship->moveBy(stepX, stepY);
    battle->fight.playbosssound(!there);
    return there;
}

bool SmallShip::flyRightTo(float x) {
    createsmallshipsmoke(true);
    return fly(flightStep, 0, mcbossship->x() + flightStep >= x);
}

void SmallShip::handOver() {
    if (bosssmallshipphase == wakingTheShip) ship().activateboss5();
    dismiss();
    ship().decideboss5activity();
}

// ---- The sortie

void SmallShip::flySortie() {
    if (flyRightTo(View::right() + 1)) wait(afterSortie, 1);
    for (float& distance : bosssmallshiplaunchper) distance -= flightStep;
    if (std::erase_if(bosssmallshiplaunchper, [](float distance) { return distance <= 0; }) > 0) launchMissile();
}

void SmallShip::launchMissile() {
    battle->sounds.channelthisaudio(launchSound);
    const Vec3 from{mcbossship->x() + thousandths(-200, 199), mcbossship->y()};
    spawn(fxbossshipfarmissile, from, Camera::object()).get<missilescript>().drift(0, flightStep, 999);
    room<LaneMarkers>().mark(battle->mcvorl->x());
}

void SmallShip::createbossshipfunnelshot() {
    const List<Obj>& markers = room<LaneMarkers>().mcboss2markerlist;
    if (bosssmallshipmissileke >= markers.size()) return;  // the ship has died, and its marks are gone
    const Obj marker = markers[bosssmallshipmissileke++];
    if (!marker) return;
    marker->setX(battle->mcvorl->x());
    Object& missile = spawn(mcboss2missilefunnel, {marker->x(), View::top() - 0.25f}, *marker);
    missile.setRotation(180);
    hitcolliderscript& shot = missile.get<hitcolliderscript>();
    shot.spdy = -0.1f;
    shot.selama = 999;
    shot.dotoroad = nearestRoad;
    shot.goshipfunnelshot(missileDamage);
}

// ---- In the shooting game

void SmallShip::determinesmallshipmovement() {
    const Vec3 target{std::lerp(View::left() + 1, View::right() - 1, hundredths(0, 99)),
                      std::lerp(View::middle(), View::top() - 1, hundredths(0, 99))};
    smallshipmovement = state::calculatemissilespeed(mcbossship->position(), target, dartStep);
    bosssmallshipphase = darting;
}

void SmallShip::dart() {
    if (fly(smallshipmovement.x, smallshipmovement.y, runsOut(smallshipmovement.seconds))) wait(hovering, hoverSeconds);
}

// At the window's frame his end would not be seen.
void SmallShip::spinToTheMiddle() {
    constexpr float share = 0.025f;
    mcbossship->moveBy(share * (View::centre() - mcbossship->x()), share * (View::middle() + 0.8f - mcbossship->y()));
}

// ---- Smoke

Object& SmallShip::puff(Vec3 from, Vec3 way, float step) {
    Object& smoke = spawn(fxshippuff, from, Camera::object());
    smoke.sprite().color = Random::half() ? yellowSmoke : redSmoke;
    missilescript& flight = smoke.get<missilescript>();
    flight.aim(from, from + way, step);
    flight.gotimer();
    return smoke;
}

void SmallShip::createsmallshipsmoke(bool small) {
    if (!due(smallshipsmoke, Effects::quality() * frameSeconds)) return;
    const Object& source = small ? *mcbossship : *ship().mcexthaust[Boss5::collar];
    const Vec3 at{source.x(), source.y() - (small ? seatBelowShip : 0)};
    const Vec3 from = at + (small ? Vec3{-0.65f, thousandths(-200, 199)} : Vec3{0, thousandths(-500, 499)});
    Object& smoke = puff(from, at - Vec3{1, 0} - from, hundredths(3, 5));
    smoke.setState(small ? smallestPuff : Random::below(smallestPuff));
    if (!small) smoke.opacity = hundredths(20, 79);
}

COMPONENT(SmallShip);

}  // namespace battle
