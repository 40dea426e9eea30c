#include "game/battle/vorl/holds.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/walking.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/volleys.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {

namespace {

// There the boss arrives with a camera ride, which a pose sits out.
bool poseWaits() { return battle->cinematicmode && BossRow::current().arena == BossRow::road; }

}  // namespace

bool Holds::wearsOff(float& duration) {
    if (duration <= 0 || !runsOut(duration, ticker)) return false;
    duration = -1;
    return true;
}

void Holds::skillsolotimer() {
    skillsolowait.stop();
    skillsolowait = every(ticker, [this] { pass(); });
}

void Holds::pass() {
    if (!poseWaits() && wearsOff(vorlwaittomove)) vorlwaittomovedone();
    if (battle->cinematicmode) return;
    Moves::current().clock();
}

void Holds::vorlwaittomovedone() {
    Moves::current().endHold(vorlwaitskillno);
    vorlwaitskillno = -1;
}

void Holds::enterPose(int slot, float seconds) {
    vorlwaitskillno = slot;
    vorlwaittomove = seconds;
    Walking& walking = battle->walking;
    walking.cantwalk = true;
    if (walking.onfreemovement) walking.palletmovefront = 0;
}

void Holds::walkOn() {
    battle->walking.cantwalk = false;
    theVorl().gowalk();
    battle->mcvorl->collider().interrupt();
    theVorl().mcbodyblocker->collider().interrupt();
}

float Holds::poseLeft(int slot) const { return vorlwaitskillno == slot ? vorlwaittomove : -1; }

void Holds::vorlbalikindefault() {
    vorlwaitskillno = -1;
    vorlwaittomove = -1;
    battle->march.vorlbonuschargespeed = 1;
    theVorl().goidle();
    battle->volleys.stopAll();
    Moves::current().reset();
}

void Holds::stopvorlaudiosource() { Moves::current().silence(); }

}  // namespace battle
