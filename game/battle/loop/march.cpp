#include "game/battle/loop/march.h"

#include "game/battle/armaments/loadout.h"
#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/checkpoints.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/score.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/layouts.h"
#include "game/battle/setup/pools.h"
#include "game/battle/setup/street.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/deaths.h"
#include "game/battle/units/escort.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

float leftmost() { return View::vorlPlace(); }
float rightmost() { return View::right() - 2; }

template <class Test>
int firstWhere(const List<Obj>& list, Test test) {
    for (int i = 0; i < list.size(); ++i)
        if (list[i] && test(*list[i])) return i;
    return -1;
}

// Takes the first piece that has left the view off a list of pieces that stand on their left edge.
Obj takePassed(List<Obj>& pieces, float left) {
    const int index = firstWhere(pieces, [&](Object& piece) { return piece.x() + piece.sprite().width() < left; });
    if (index < 0) return {};
    const Obj passed = pieces[index];
    pieces.removeAt(index);
    return passed;
}

bool atTheLimit(int direction) {
    return direction < 0 ? battle->mcvorl->x() <= leftmost() : battle->mcvorl->x() >= rightmost();
}

// A walk's clip covers one unit a second and is played as fast as the vorl really goes, so that no foot slides.
// Kick, cut-scene and pallet have paces of their own.
void matchStride(float covered) {
    constexpr int stands = 0;
    constexpr float clipStep = 0.01f, fastest = 4;
    const March& march = battle->march;
    if (battle->walking.kicked() || battle->cinematicmode || march.onpallet) return;
    Object& body = *theVorl().mcparent;
    if (covered == 0 || body.state() == stands || battle->holds.vorlwaitskillno != -1)
        covered = (clipStep + march.vasheerabonusms) * (battle->coins.coindapete == Coins::speed ? 2 : 1);
    body.animator().speed = std::min(std::abs(covered) / clipStep, fastest);
}

}  // namespace

void March::step() {
    matchStride(0);
    battle->walking.lightArrows();
    if (battle->defeat.wreckInTheWay()) return;
    const BossRow& boss = BossRow::current();
    const bool cameraAlwaysFollows = boss.freeMovement && battle->fight.onbossfight;
    if ((battle->walking.cantwalk || battle->health.vorldead) && !cameraAlwaysFollows) return;

    const bool arenaInView = !advanceLands();
    const float amount = scrollAmount();
    if (!arenaInView && boss.arena != BossRow::wholeStage) scroll(amount);
    moveVorl(amount);
    if (boss.arena == BossRow::pallet) boardPallet();
    recoverFromKick();
}

// False once the camera has reached the place of the boss fight.
bool March::advanceLands() {
    Lands& lands = battle->lands;
    const bool story = !state::splashscript::handover.endlessmode;
    const bool bossMet = battle->cinematicmode || battle->fight.bosstitlealreadyshown;
    const int landsLeft = battle->layouts.landCount() - lands.vorlpositionland;
    const BossRow::Arena arena = BossRow::current().arena;

    if (story && landsLeft <= 0 && arena == BossRow::road) {
        if (bossMet) return false;
        battle->holds.vorlbalikindefault();
        battle->cinema.gocinematicmode();
        return true;
    }
    if (story && landsLeft < 0 && arena == BossRow::pallet && !bossMet && !battle->fight.mcboss) {
        Escort::blinkallningentopallet();
        battle->cinema.gocinematicbar();
        battle->cinema.gocinematicbardropdown();
        battle->hud.disableuibot(false);
        battle->fight.createboss(*lands.objlastroad);
    }
    if (lands.objlastroad->x() <= View::centre()) lands.generateland();
    return true;
}

float March::scrollAmount() {
    Walking& walking = battle->walking;
    if (walking.kicked()) {
        if (walking.vorlbeha == "minikicked" && runsOut(walking.vorlbehaduration)) walking.govorlbeha("walk");
        return -4 * cameramovespd;
    }
    if (onpallet && walking.palletstart) return cameramovespd * palletspd;
    if (battle->countdowns.onstomped != -1) return 0;

    float amount = cameramovespd * vorlbonuschargespeed + vasheerabonusms +
                   titlebonusspeed * std::min(battle->score.vorlptsphase, 5);
    if (battle->coins.coindapete == Coins::speed) amount *= 2;
    if (battle->fight.onbossfight) amount *= BossRow::current().pace;
    return amount;
}

void March::scroll(float amount) {
    Camera::object().moveBy(amount, 0);
    for (const Obj& sky : battle->lands.skylist) sky->moveBy(amount / 1.25f, 0);
    for (const Obj& skyline : battle->lands.citylist) skyline->moveBy(amount * 0.5f, 0);

    // One of each list at most, so that no tick grows long.
    const float left = View::left();
    retireBuilding(left);
    retireShieldAndHuman(left);
    retireScenery(left, amount);
}

void March::retireBuilding(float left) {
    Pools& pools = battle->pools;
    const Object* boss = battle->fight.mcboss.get();
    const int index = firstWhere(pools.buildinglist, [&](Object& thing) {
        if (thing.x() >= left || (boss && (&thing == boss || thing.isInside(*boss)))) return false;
        return thing.x() + thing.get<buildingscript>().widthe < left;
    });
    if (index < 0) return;

    Object& thing = *pools.buildinglist[index];
    const buildingscript& script = thing.get<buildingscript>();
    if (script.tipe == "street" && script.hp < 1 && script.nameHasOneOf({"mchydrant", "mcwell"}))
        battle->feats.hydrantgo(-1);
    if (thing.nameHas("mccheckpoint")) battle->checkpoints.donereachcheckpoint = false;
    pools.unpoolingbuilding(thing, index);
    pools.buildinglist.removeAt(index);
}

void March::retireShieldAndHuman(float left) {
    List<Obj>& shields = battle->pools.shieldinglist;
    if (const int index = firstWhere(shields, [&](Object& shield) { return shield.x() < left - 1; }); index >= 0) {
        shields[index]->destroy();
        shields.removeAt(index);
    }
    const List<Obj>& humans = battle->crowd.humanlist;
    const int index = firstWhere(humans, [&](Object& human) {
        return human.x() < left && !human.nameHas("mcsecretunluckyluke") && !human.nameHas("mcduckknight");
    });
    if (index >= 0) battle->deaths.destroythishuman(*humans[index]);
}

void March::retireScenery(float left, float amount) {
    Lands& lands = battle->lands;
    if (const Obj road = takePassed(lands.roadlist, left)) battle->pools.unpoolingroad(*road);

    List<Obj>& foreground = battle->street.mcforegroundholder;
    for (const Obj& piece : foreground) piece->moveBy(-amount, 0);
    if (const int index = firstWhere(foreground, [&](Object& piece) { return piece.x() < left - 1; }); index >= 0) {
        foreground[index]->destroy();
        foreground.removeAt(index);
    }

    if (const Obj skyline = takePassed(lands.citylist, left)) skyline->hide();
    if (const Obj sky = takePassed(lands.skylist, left)) sky->hide();
}

void March::moveVorl(float amount) {
    const Walking& walking = battle->walking;
    if (onpallet) slideRocks();
    if (onpallet && theVorl().mcparent->state() == 0) theVorl().gowalk();  // if it has no deck to stand on
    if (onpallet && battle->fight.bosstitlealreadyshown && battle->fight.onbossfight &&
        walking.vorlbeha != "minikicked")
        amount = palletFightAmount(amount);
    if (walking.onfreemovement) amount = freeMovementAmount();
    Object& vorl = *battle->mcvorl;
    vorl.setX(std::max(leftmost(), std::min(vorl.x() + amount, rightmost())));
    matchStride(amount);
}

void March::slideRocks() {
    if (!due(palletrocktime, Effects::quality() * 0.08f)) return;
    const bool backwards = battle->walking.palletmovefront == -1;
    const Vec3 wheel = battle->street.mcpallet->childNamed(backwards ? "mcpalletfront" : "mcpalletback")->position();
    battle->effects.createpalletrockslide(wheel + Vec3{0, Random::below(200) / 1000.f}, backwards ? 1 : -1);
}

float March::palletFightAmount(float amount) {
    int& direction = battle->walking.palletmovefront;
    if (direction == 0) return amount;
    if (atTheLimit(direction) || (direction == 1 && bossIsClose())) {
        direction = 0;
        return 0;
    }
    return cameramovespd * (palletspd + 3 * direction);
}

bool March::bossIsClose() const {
    const Obj boss = battle->fight.mcboss;
    return boss && BossRow::current().blocksPallet(battle->fight.boss(), boss->x() - battle->mcvorl->x());
}

float March::freeMovementAmount() {
    int& direction = battle->walking.palletmovefront;
    if (direction != 0 && atTheLimit(direction)) {
        if (direction == -1) theVorl().goidle();
        direction = 0;
    }
    return direction * (2 * cameramovespd + vasheerabonusms);
}

void March::boardPallet() {
    Walking& walking = battle->walking;
    const Obj pallet = battle->street.mcpallet;
    if (!pallet || battle->fight.bosstitlealreadyshown) return;
    if (battle->mcvorl->x() < pallet->x() || walking.palletmovefront != 0) return;

    walking.cantwalk = true;
    if (onpallet) return theVorl().goidle();  // a pose has ended on the waiting pallet; the other skills run on
    battle->holds.vorlbalikindefault();
    onpallet = true;
    theVorl().goidle();
    theVorl().mcparent->animator().speed = 1;  // it stands here, however fast it came
    pallet->setParent(*battle->mcvorl);
    walking.createbtnpallet();
    walking.btnpalletbackward->collider().setEnabled(false);
    Escort::blinkallningentopallet();
    room<Loadout>().blinkallarmamenttopallet();
}

float March::rideSpeed() const {
    const bool rides = onpallet && battle->walking.palletstart && !battle->walking.cantwalk;
    return rides ? cameramovespd * palletspd / frameSeconds : 0;
}

void March::takeAlong(Object& thing) const { thing.moveBy(rideSpeed() * frameSeconds, 0); }

bool March::standsOnPallet() const { return onpallet && (Street::hasDeck() || !battle->walking.palletstart); }

void March::recoverFromKick() {
    if (battle->walking.vorlbeha != "kicked") return;
    // In a narrow view the screen's edge stops the vorl before it has slid as far as the trap.
    const float slidTo = std::max(BossFight::trap(1).x() - 1, leftmost() + 0.01f);
    if (battle->mcvorl->x() <= slidTo) battle->walking.govorlbeha("walk");
}

}  // namespace battle
