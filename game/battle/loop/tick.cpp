#include "game/battle/loop/tick.h"

#include "game/battle/cityobjects/traffic.h"
#include "game/battle/loop/bosssteps.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/helppages.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/score.h"
#include "game/battle/loop/skillticks.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/tutorial.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/setup.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/splashscript.h"

namespace battle {

static bool firstBattleOfThisVorl() {
    const state::Progress& progress = state::splashscript::progress;
    const int vorl = state::splashscript::handover.vorlused;
    return progress.vorlexp[vorl] == 0 && progress.vorllevel[vorl] == 1;
}

// The tutorial's script and the last help page each call gorealplay when their time has come.
void Tick::goplay() {
    if (inTutorial()) battle->tutorial.openStage();
    else if (firstBattleOfThisVorl()) battle->helppages.showtutorial();
    else gorealplay();
}

void Tick::gorealplay() {
    battle->cinematicmode = currentStage() == halloweenStage;
    if (!inTutorial()) battle->sounds.playbgm();
    battle->score.ragereductiontimer();
    theVorl().gowalk();
    battle->walking.vorlbeha = "walk";
    camerawait.stop();
    camerawait = cameratimer();
}

Routine Tick::cameratimer() {
    return every(frameSeconds, [this] { step(); });
}

// A sub-step that fails must not keep the march from running.
template <class SomeRoom>
void Tick::run(SomeRoom& room, void (SomeRoom::*subStep)()) {
    World::guarded(house.object, &house, [&] { (room.*subStep)(); });
}

void Tick::step() {
    ingamescript& rooms = *battle;
    if (rooms.gamepause) return;

    run(rooms.bosssteps, &BossSteps::deathPops);
    run(rooms.countdowns, &Countdowns::restHand);
    run(rooms.coins, &Coins::repeatChime);
    run(rooms.countdowns, &Countdowns::speedTrail);
    run(rooms.countdowns, &Countdowns::squash);
    run(rooms.bosssteps, &BossSteps::portalFlight);
    if (!camerawait.running()) return;

    run(rooms.countdowns, &Countdowns::buffsAndArmours);
    run(rooms.bosssteps, &BossSteps::prisonBars);
    run(rooms.sounds, &Sounds::silenceStep);
    run(rooms.coins, &Coins::step);
    run(rooms.traffic, &Traffic::step);
    run(rooms.countdowns, &Countdowns::regenerateRage);
    run(rooms.countdowns, &Countdowns::regenerateHealth);
    run(rooms.countdowns, &Countdowns::driftMeat);
    if (rooms.cinema.arrivalStep()) return;

    run(rooms.skillticks, &SkillTicks::channel);
    run(rooms.march, &March::step);
    run(rooms.skillticks, &SkillTicks::chargeBeam);
    run(rooms.view, &View::shakeStep);
}

}  // namespace battle
