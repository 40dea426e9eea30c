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
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {

// The order of a tick. An empty row keeps the place of something that the game does not do yet.
static constexpr Tick::SubStep beforeArrival[]{
    nullptr,  // the endless run's difficulty counter
    [] { battle->bosssteps.deathPops(); },
    nullptr,  // the dying god's lights
    [] { battle->countdowns.restHand(); },
    nullptr,  // the shooting game's time bar
    nullptr,  // the shooting game's gun
    nullptr,  // the god's cloud swords
    nullptr,  // the command puzzle
    [] { battle->coins.repeatChime(); },
    nullptr,  // the symbol puzzle's cards
    [] { battle->countdowns.speedTrail(); },
    [] { battle->countdowns.squash(); },
    nullptr,  // the small ship
    [] { battle->bosssteps.portalFlight(); },
    nullptr,  // the card puzzle's cards
    nullptr,  // Ezer's faces
    [] { battle->countdowns.suckBuff(); },
    [] { battle->countdowns.deathRings(); },
    nullptr,  // paracs hatch
    [] { battle->countdowns.spinesArmour(); },
    nullptr,  // Nullisar's spines shoot
    nullptr,  // Goldking's flail
    [] { battle->bosssteps.prisonBars(); },
    [] { battle->countdowns.holeArmour(); },
    [] { battle->countdowns.jawArmour(); },
    nullptr,  // the space jaw's vacuum
    nullptr,  // Nebular's gravity field
    nullptr,  // Nebular's heal
    [] { battle->countdowns.healInvisible(); },
    nullptr,  // the train's push-back
    nullptr,  // the orbicular lazer's pose
    nullptr,  // the demented hive
    nullptr,  // Vetteris's coats grow back
    [] { battle->countdowns.restRubble(); },
    [] { battle->sounds.silenceStep(); },
    nullptr,  // Vetteris's wind
    nullptr,  // the bloom's ash
    nullptr,  // boiling rocks
    nullptr,  // thunder
    nullptr,  // rain
    [] { battle->countdowns.balloon(); },
    [] { battle->countdowns.healShielded(); },
    nullptr,  // ice shards grow back
    nullptr,  // the queen's topaz jumps
    nullptr,  // the sapphire's heal
    nullptr,  // bat volleys
    nullptr,  // the ruby hand
    [] { battle->coins.step(); },
    [] { battle->traffic.step(); },
    nullptr,  // the queen's power-up
    nullptr,  // the frenzy's claws
    nullptr,  // the queen keeps her place
    [] { battle->countdowns.regenerateRage(); },
    nullptr,  // the frenzy
    nullptr,  // blight warriors are summoned
    nullptr,  // Ezer's taken
    [] { battle->countdowns.regenerateHealth(); },
    [] { battle->countdowns.driftMeat(); },
};

// These rest while the camera brings a boss into view.
static constexpr Tick::SubStep afterArrival[]{
    [] { battle->skillticks.channel(); },
    nullptr,  // the burner and the water pump
    [] { battle->march.step(); },
    nullptr,  // the ice shield grows back
    [] { battle->skillticks.chargeBeam(); },
    [] { battle->view.shakeStep(); },
};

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
bool Tick::run(std::span<const SubStep> subSteps) {
    for (const SubStep subStep : subSteps) {
        if (!subStep) continue;
        World::guarded(house.object, &house, subStep);
        if (!camerawait.running()) return false;
    }
    return true;
}

void Tick::step() {
    if (battle->gamepause || !run(beforeArrival) || battle->cinema.arrivalStep()) return;
    run(afterArrival);
}

}  // namespace battle
