#include "game/battle/bosses/puzzle.h"

#include "game/battle/bosses/bar.h"
#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/stage.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/ui/parentscript.h"

#include <utility>

namespace battle {
namespace {

using ui::parentscript;

const Template fxboss1lighting{"fxboss1lighting"}, fxboss1lightingsmall{"fxboss1lightingsmall"};
const Template fxclawtorobot{"fxclawtorobot"}, fxboss1electric{"fxboss1electric"};
constexpr int fullTimer = 11;
constexpr float stepSeconds = 0.8f;

// Bounds in thousandths of a unit.
Vec3 scatter(int left, int right, int bottom, int top) {
    return {Random::range(left, right) / 1000.f, Random::range(bottom, top) / 1000.f};
}

}  // namespace

bool Puzzle::allowed() const { return !battle->health.vorldead && !battle->defeat.bossdefeated; }

bool Puzzle::takeUltimate() { return allowed() && std::exchange(battle->fight.boss().boss1goultimate, false); }

bool Puzzle::showCard(Balls balls) {
    if (!allowed()) return false;
    cardIsDown = true;
    battle->holds.stopvorlaudiosource();
    battle->walking.palletmovefront = 0;
    battle->holds.vorlbalikindefault();
    bossballphase = balls;
    battle->hud.disableuibot(false);
    battle->cinema.gocinematicbar();
    battle->cinema.cinematicphase = 99;
    battle->fight.card().show();
    battle->fight.card().setState(comingDown);
    return true;
}

bool Puzzle::bringDownCard() {
    if (!showCard(rising)) return false;
    battle->walking.cantwalk = true;
    theVorl().goidle();
    battle->sounds.channelthisaudio(27);
    return true;
}

void Puzzle::liftCard() {
    cardIsDown = false;
    stopCount();
    showPressure(false);
    battle->fight.card().hide();
    battle->cinema.liftBars();
    battle->hud.disableuibot(true);
}

void Puzzle::callOff() {
    if (!cardIsDown) return;
    liftCard();
    BossRow::current().puzzleCalledOff();
}

Object& Puzzle::objbosspuzzle() const {
    return *mcpuzzletimers->childNamed("mcboss" + numText(currentStage() + 1) + "puzzletimer");
}

void Puzzle::showPressure(bool shown) { battle->hud.mcpressure->setActive(shown); }

void Puzzle::boss1donepuzzleshow() {
    objbosspuzzle().show();
    objbosspuzzle().setState(fullTimer);
}

void Puzzle::boss1puzzlegonow() {
    const BossRow& row = BossRow::current();
    showPressure(true);
    row.puzzleShown();
    boss1puzzlewait.stop();
    boss1puzzlewait = every(row.firstPuzzleStep, [this] { boss1puzzletimer(); });
}

void Puzzle::boss1puzzletimer() {
    boss1puzzlewait.setPeriod(stepSeconds);
    battle->sounds.channelthisaudio(34);
    Object& timer = objbosspuzzle();
    timer.setState(timer.state() - 1);
    if (timer.state() >= 0) return;
    boss1puzzlewait.stop();
    BossRow::current().puzzleTimeOut();
}

void Puzzle::stopCount() {
    boss1puzzlewait.stop();
    objbosspuzzle().setState(0);
    objbosspuzzle().hide();
}

void Puzzle::answer(bool success) {
    stopCount();
    showPressure(false);
    boss1puzzlesuccess = success;
    battle->fight.card().setState(closing);
}

void Puzzle::showResult(bool success) {
    boss1puzzlesuccess = success;
    battle->sounds.channelthisaudio(success ? 52 : 50);
    battle->fight.card().setState(success ? right : wrong);
}

void Puzzle::boss1puzzleshowresult() {
    BossRow::current().puzzleClosed();
    showResult(boss1puzzlesuccess);
}

void Puzzle::boss1puzzleend() {
    liftCard();
    if (allowed()) BossRow::current().puzzleOutcome(battle->fight.boss(), boss1puzzlesuccess);
}

void Puzzle::shockVorl() {
    createboss1electric();
    battle->mcvorl->setState(1);
    battle->health.kurangihpvorl(-boss1drilldamage);
}

int Puzzle::prize() const { return ceilwhole(BossRow::current().hitPoints / 10.0); }

void Puzzle::boss1hitdrill(Object& obje) {
    buildingscript& boss = battle->fight.boss();
    battle->sounds.channelthisaudio(49);
    if (boss1puzzlesuccess) {
        for (int i = 0; i < 3; ++i) createclawtorobot(boss.mcgun->position() + scatter(-600, 600, -600, 600));
        boss.kurangihpku(prize(), boss.object.position(), false, false, "", -1);
        battle->bossbar.adjustbosshp();
    } else {
        battle->mcvorl->setState(1);
        battle->health.kurangihpvorl(-boss1drilldamage);
    }
    createboss1lighting(obje);
    if (boss.hp <= 0) return;
    battle->cinematicmode = false;
    battle->walking.cantwalk = false;
    theVorl().gowalk();
}

void Puzzle::createboss1lighting(Object& trap) {
    const Vec3 spikes = trap.part("mc1")->position();
    for (int i = 0; i < 4; ++i) {
        Object& bolt = spawn(fxboss1lighting, spikes + scatter(-800, 800, 100, 500));
        bolt.setState(Random::below(3));
    }
    for (int i = 0; i < 15; ++i) {
        Object& spark = spawn(fxboss1lightingsmall, spikes + scatter(-800, 800, -200, 400));
        const float rise = Random::range(10, 40) / 1000.f;
        spark.get<missilescript>().drift(0, rise, Random::range(35, 75) / 100.f);
    }
}

void Puzzle::createclawtorobot(Vec3 pos) { spawn(fxclawtorobot, pos); }

void Puzzle::createboss1electric() {
    spawn(fxboss1electric, theVorl().mcshield->position()).setParent(*theVorl().mcparent);
}

void Puzzle::createboss1electricboss() {
    Object& boss = *battle->fight.mcboss;
    spawn(fxboss1electric, boss.position()).setParent(boss);
}

ON_ENTER(bosspuzzleannouncedone) {
    battle->puzzle.boss1donepuzzleshow();
    object.setState(Puzzle::open);
}
ON_ENTER(bosspuzzleshowresult) { battle->puzzle.boss1puzzleshowresult(); }
ON_ENTER(bosspuzzledone) { battle->puzzle.boss1puzzleend(); }
RELAY(parentscript, boss1timerdonego) { battle->puzzle.boss1puzzlegonow(); }
RELAY(parentscript, boss1puzzlehitdrill) { battle->puzzle.boss1hitdrill(self.object); }
RELAY(parentscript, soundboss1titledown) { battle->sounds.channelthisaudio(29); }

}  // namespace battle
