#include "game/battle/bosses/pumpkin/pumpkin.h"

#include "game/battle/bosses/bar.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/helppages.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/stageend.h"
#include "game/battle/loop/tick.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/stage.h"
#include "game/battle/units/potions.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

#include <utility>

namespace battle {
namespace {

const Template mcbosspumpkin{"mcbosspumpkin"}, fxhalloweenhit{"fxhalloweenhit"};
const Template mchollow{"mchollow"}, fxpumpkinburst{"fxpumpkinburst"};
const Template fxhalloweentimebonus{"fxhalloweentimebonus"}, fxhalloweenghostdie{"fxhalloweenghostdie"};

constexpr int hitPoints[]{10000, 20000, 40000};
constexpr float fightSeconds = 40, bonusSeconds = 10, candySeconds = 5, loudSeconds = 10;
constexpr float fallStep = 0.2f, riseStep = 0.5f, curtainSeconds = 0.6f, goneSeconds = 1;
constexpr int countSound = 29, clockSound = 34, hitSound = 208;
constexpr int landSound = 209, cackleSound = 210, flightSound = 211, burstSound = 212;
enum Look { leers, laughs = 3, falls, lands };

const bool entered = BossRow::enter(
    Stage::halloween, {
                          .arena = BossRow::wholeStage,
                          .setUp = [] { room<Pumpkin>().createbosspumpkin(); },
                          .burstsAtOnce =
                              [](buildingscript&, Vec3 struckAt) {
                                  room<Pumpkin>().pumpkinbossdead(struckAt);
                                  return true;
                              },
                          .hit = [](buildingscript&, int& damage, Vec3 at) { room<Pumpkin>().takeHit(damage, at); },
                          .ghostFell = [](buildingscript& ghost) { room<Pumpkin>().ghostFell(ghost.object); },
                          .eggLevel = [] { return room<Pumpkin>().pumpkindifficulty; },
                          .walksOn = false,
                          .leavesPrize = true,
                          .cheek = 1.7f,
                          .aimedAtBody = true,
                      });

const TickSteps steps{{"thunder", [](ingamescript&) {
                           if (currentStage() == Stage::halloween) battle->countdowns.thunder();
                       }}};

void holdVorl() {
    battle->cinema.gocinematicbar();
    battle->cinema.gocinematicbardropdown();
    battle->walking.cantwalk = true;
    theVorl().goidle();
}

}  // namespace

COMPONENT(Pumpkin);
RELAY(buildingscript, bosspumpkinready) { room<Pumpkin>().fightpumpkinnow(); }
RELAY(buildingscript, bosspumpkinflyaway) { room<Pumpkin>().bosspumpkinflyaway(); }
RELAY(buildingscript, soundpumpkinland) { battle->sounds.channelthisaudio(landSound); }
RELAY(buildingscript, soundpumpkincackle) { battle->sounds.channelthisaudio(cackleSound); }
RELAY(buildingscript, soundpumpkinflight) { battle->sounds.channelthisaudio(flightSound); }

// It stands where a city has its checkpoint.
void Pumpkin::awake() {
    if (currentStage() != Stage::halloween) return;
    pumpkindifficulty = std::clamp(std::exchange(state::splashscript::handover.citycheckpointselected, 0), 0, 2);
}

void Pumpkin::createbosspumpkin() {
    holdVorl();
    spawn(mchollow, {View::centre(), View::restingBottom()});
    Object& pumpkin = spawn(mcbosspumpkin, {View::centre() + 1, View::top() + 5});
    buildingscript& body = battle->fight.enlist(pumpkin, hitPoints[pumpkindifficulty]);
    body.invulnerable = true;
    pumpkin.setState(falls);
    flight = Flight::waiting;
    secondsAbove = curtainSeconds;
    every(ticker, [this] { pass(); });
}

// A new vorl reads its help pages first: play begins only after them, and with a cut-scene.
void Pumpkin::update() {
    if (flight == Flight::none || !battle->fight.mcboss || battle->helppages.shown()) return;
    Object& pumpkin = *battle->fight.mcboss;
    if (flight == Flight::waiting) {
        theVorl().goidle();
        if (runsOut(secondsAbove)) flight = Flight::falling;
    } else if (flight == Flight::falling) {
        pumpkin.setY(std::max(battle->mcvorl->y(), pumpkin.y() - fallStep));
        if (pumpkin.y() > battle->mcvorl->y()) return;
        flight = Flight::none;
        sortthis(pumpkin);
        pumpkin.setState(lands);
    } else if (flight == Flight::rising) {
        pumpkin.moveBy(0, riseStep);
        if (pumpkin.y() > View::top() + 3) flight = Flight::gone;
        secondsAbove = goneSeconds;
    } else if (runsOut(secondsAbove)) {
        flight = Flight::none;
        battle->stageend.gotransisinow("result");
    }
}

void Pumpkin::fightpumpkinnow() {
    countdownnumber = 4;
    countdowntimer = 0;
}

void Pumpkin::pass() {
    if (countdownnumber != -1 && runsOut(countdowntimer, ticker)) return count();
    if (fighting()) {
        sendGhosts();
        sendBats();
        runClock();
    } else if (pumpkintimer != -1 && runsOut(pumpkintimer, ticker)) {
        pumpkintimer = -1;
        battle->stageend.donestage();
    }
    retireGhosts();
    rainCandy();
}

void Pumpkin::count() {
    battle->sounds.channelthisaudio(countSound);
    countdowntimer = 1;
    mccountdown->hide();
    if (--countdownnumber == 0) return beginFight();
    txtcountdown->setText(numText(countdownnumber));
    mccountdown->show();
}

void Pumpkin::beginFight() {
    countdownnumber = -1;
    pumpkintimer = fightSeconds;
    pumpkinsummonbatper = 4 + static_cast<float>(Random::range(1, 4));
    txtpumpkintimer->setText(numText(fightSeconds));
    mctimermader->show();
    battle->bossbar.mcbosshpmader->show();
    battle->fight.boss().invulnerable = false;
    battle->fight.mcboss->collider().setEnabled(true);

    battle->cinematicmode = battle->walking.cantwalk = false;
    theVorl().gowalk();
    battle->hud.loaduibot();
    battle->cinema.liftBars();
}

bool Pumpkin::fighting() const { return pumpkintimer != -1 && !battle->stageend.won(); }

void Pumpkin::runClock() {
    const auto shown = [this] { return ceilwhole(pumpkintimer - 0.0005f); };
    const int before = shown();
    const bool over = runsOut(pumpkintimer, ticker);
    txtpumpkintimer->setText(numText(shown()));
    if (shown() != before && shown() <= loudSeconds && shown() >= 2) {
        battle->sounds.channelthisaudio(clockSound);
        txtpumpkintimer->setState(1);
    }
    if (over) timeOut();
}

void Pumpkin::timeOut() {
    battle->stageend.bossescaped = true;
    battle->holds.vorlbalikindefault();
    holdVorl();
    pumpkintimer = -1;
    battle->bossbar.mcbosshpmader->hide();
    mctimermader->hide();
    battle->fight.boss().invulnerable = true;
    battle->fight.mcboss->setState(laughs);
}

void Pumpkin::takeHit(int damage, Vec3 point) {
    Object& pumpkin = *battle->fight.mcboss;
    createpumpkinhit();
    battle->effects.createdebrisrubble(pumpkin, point, 1);
    if (damage > 0 && pumpkin.state() == leers) pumpkin.setState(Random::between(1, 2));
}

void Pumpkin::createpumpkinhit() {
    battle->sounds.channelthisaudio(hitSound);
    constexpr long apart = 8;  // logic frames; the marks of a whole brood's bites would bury its face
    if (World::frame() - markedAt < apart) return;
    markedAt = World::frame();
    constexpr float besideItsEyes = 1.1f;
    const float aside = Random::range(-750, 750) / 1000.f, up = Random::range(300, 1800) / 1000.f;
    const Vec3 cheek{aside + std::copysign(besideItsEyes, aside), up};
    spawn(fxhalloweenhit, battle->fight.mcboss->position() + cheek).part("mc1")->setState(Random::below(4));
}

void Pumpkin::ghostFell(Object& ghost) {
    spawn(fxhalloweenghostdie, ghost.position());
    if (ghost.nameHas("mchalloweenghost2")) createhalloweentimebonus(ghost.position());
}

void Pumpkin::createhalloweentimebonus(Vec3 pos) {
    if (!fighting()) return;
    Object& bonus = spawn(fxhalloweentimebonus, pos);
    bonus.part("txt1")->setText("+" + numText(bonusSeconds));
    bonus.setState(1);
    pumpkintimer += bonusSeconds;
}

void Pumpkin::pumpkinbossdead(Vec3 struckAt) {
    Object& pumpkin = *battle->fight.mcboss;
    battle->stageend.recordVictory();
    pumpkintimer = candySeconds;
    pumpkinraintime = ticker;
    theVorl().goidle();
    battle->bossbar.mcbosshpmader->hide();
    mctimermader->hide();
    spawn(fxpumpkinburst, pumpkin.position());
    battle->sounds.channelthisaudio(burstSound);
    battle->potions.createcoin(pumpkin);
    battle->effects.createbossdeadwave(pumpkin.position());
    pumpkin.part("mcletitbe")->hide();
    for (int piece = 0; piece < 20; ++piece) battle->effects.createdebrisrubble(pumpkin, struckAt, 1);
}

}  // namespace battle
