// The three flights of an attack object: along the ground, straight, and on an arc.
#include "game/battle/cityobjects/steps.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lands.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/goldking/endings.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/ragezilla/ragezilla.h"
#include "game/battle/vorl/vetteris/endings.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"

namespace battle {
namespace {

using state::splashscript;

constexpr float lostBeyond = 3;  // units outside the screen, where nothing comes back from

// Trails thin out with the effect quality.
bool trailDue(float& seconds, float period) { return due(seconds, period * Effects::quality()); }

void weakenWave(hitcolliderscript& wave, float fading) {
    wave.damage -= 0.01f * wave.damagetemp;
    if (wave.damage < 0.1f * wave.damagetemp) wave.damage = ceilwhole(0.1f * wave.damagetemp);
    if (wave.object.hasSprite()) wave.object.sprite().color.a = std::max(0.f, wave.object.sprite().color.a - fading);
}

void raiseGoldPillars(hitcolliderscript& wave) {
    const bool generator = wave.object.nameHas("fxgoldpillargenerator");
    if (!generator && !(wave.object.nameHas("fxgoldfist") && Played::mastered(0))) return;
    if (due(wave.gravityfieldtime, 0.03f))
        creategoldpillar(wave.object.position(), generator ? ceilwhole(wave.damagetemp) : 100);
}

void drawRocketSmoke(hitcolliderscript& rocket) {
    const Vec3 at = rocket.object.position();
    if (runsOut(rocket.possblmtick)) rocket.possblm = at;
    if (!runsOut(rocket.fireballsparkletimer) || !rocket.possblm) return;
    rocket.fireballsparkletimer = Effects::quality() * 0.01f;
    battle->effects.createrocketsalvosmoke(at, *rocket.possblm);
}

void drawSkinTrail(hitcolliderscript& fireball) {
    const int skin = Played::skin();
    const bool flames = skin == 2 || skin == 4;
    const Vec3 at = fireball.object.position();
    if (trailDue(fireball.sparkletimer, 0.02f)) {
        if (skin == 1) battle->effects.createfirebalchain(at, fireball.fireballrotation);
        else if (skin == 5) battle->effects.createfirebalthorn(at, fireball.fireballrotation);
        else if (flames) battle->effects.creataefireballfire(at, fireball.lastpos);
    }
    if (flames && due(fireball.lastposcd, 0.1f)) fireball.lastpos = at;
}

void drawStraightTrail(hitcolliderscript& shot) {
    const AttackKind& kind = shot.kind();
    if (kind.name == "rocketsalvo") return drawRocketSmoke(shot);
    if (kind.trailEvery > 0) {
        if (trailDue(shot.fireballsparkletimer, kind.trailEvery)) kind.trail.run(shot, shot.object);
    } else if (shot.object.nameHas("fxatkicechunk") && trailDue(shot.fireballsparkletimer, 0.04f)) {
        battle->effects.createblizzardtrail(shot.object.position(), kind.name);
    }
    if (kind.name == "fireball") drawSkinTrail(shot);
}

// The vorl waits for its boomerang, so it must hear of every end of one.
void removeShot(hitcolliderscript& shot) {
    if (shot.kind().name == "boomerang") room<Doomterra>().vorldoneboomerang();
    shot.object.destroy();
}

void steerBoomerang(hitcolliderscript& boomerang) {
    if (due(boomerang.fireballsparkletimer, 0.25f)) battle->sounds.channelthisaudio(69);
    int& phase = boomerang.boomerangmovementphase;
    if (phase == 2) {
        const Obj& gun = theVorl().mcgunpoint;
        if (gun && boomerang.object.x() < gun->x()) removeShot(boomerang);
        return;
    }
    if (phase == 1 && runsOut(boomerang.boomerangphaseduration)) {
        phase = 0;
        boomerang.spdx = 0.1f;
        boomerang.object.collider().interrupt();  // thrown at arm's length, it never gets clear of the wall
    }
    if (phase == 0 && Played::mastered(2) && due(boomerang.boomerangspawnseedtime, 0.25f))
        room<Doomterra>().spawnseed(boomerang.object.position(), false);
    if (boomerang.object.x() >= View::fog()) boomerang.boomeranggoback();
}

void steerTopCannonShot(hitcolliderscript& shot) {
    const Vec3 at = shot.object.position();
    if (shot.topcannonphase == 1) {
        if (trailDue(shot.fireballsparkletimer, 0.01f)) battle->effects.createtopcannonsmoke(at);
        return;
    }
    if (trailDue(shot.fireballsparkletimer, 0.03f)) battle->effects.createtopcannonsmokelaunch(at);
    if (!runsOut(shot.selama)) return;
    if (battle->holds.dementedhiveduration != -1) {
        createtopcannonlazer(at, shot.topcannontarget, shot.wholeDamage());
        return shot.object.destroy();
    }
    shot.topcannonphase = 1;
    shot.aim(at, shot.topcannontarget, 0.15f);
    shot.object.setState(1);
    shot.setTouching(true);
}

void ageStraightShot(hitcolliderscript& shot) {
    const std::string& kind = shot.kind().name;
    if (kind == "topcannon") return steerTopCannonShot(shot);
    if (kind == "vasheerawave") {
        weakenWave(shot, 0.03f);
        if (runsOut(shot.selama)) shot.object.destroy();
    } else if (kind == "burner" && runsOut(shot.selama)) {
        createburnerash(shot.object.position());
        shot.object.destroy();
    } else if (kind == "moonspear" && runsOut(shot.selama)) {
        shot.cekmoonspearbounce();
    }
}

void endAtTheEdges(hitcolliderscript& shot) {
    const Box view = Camera::view();
    const Vec3 at = shot.object.position();
    const AttackKind& kind = shot.kind();
    if (at.y < view.bottom - lostBeyond) return removeShot(shot);
    if (at.x > view.left && at.x < view.right && (at.y < view.top || kind.skyborne)) return;

    if (kind.name == "fireball") room<Ragezilla>().destroythisfireball(shot.object, false);
    else if (kind.name == "rocketsalvo") destroythisrocketsalvo(shot.object);
    else if (kind.name == "boomerang" && shot.boomerangmovementphase != 2) shot.boomeranggoback();
    else removeShot(shot);
}

void stretchHadoken(hitcolliderscript& ball) {
    if (ball.mc1) ball.mc1->setScaleX((ball.object.x() - ball.posawalx) * 9.5f);
    if (ball.donesound || ball.object.x() - ball.spdx < View::left()) return;
    ball.donesound = true;
    battle->sounds.channelthisaudio(6);
}

// The field's life is its parent's clip, which it turns by hand.
void turnGravityField(hitcolliderscript& field) {
    Object& whole = field.object.parent() ? *field.object.parent() : field.object;
    const float share = ++field.gravityfieldtime / field.gravityfieldtimetemp;
    if (whole.hasAnimator()) whole.animator().show(whole.state(), share);
    if (share >= 1) whole.destroy();
}

void bringFunnelShotDown(hitcolliderscript& shot, const Box& view) {
    const float x = shot.isfireball == "funnelshot" ? view.left + splashscript::tuning.funnelshotdistance * shot.aimke
                                                    : battle->mcvorl->x() + 1.5f;
    shot.object.moveTo(x, view.top - 0.1f);
    shot.object.setRotation(180);
    if (shot.isfireball == "funnelshot") shot.spdx = 0;  // it lands on its mark
    shot.spdy = -shot.spdy;
}

// During a ride it keeps the vorl's pace, or it would be far behind before it opens.
void landGoldChest(hitcolliderscript& chest) {
    chest.spdx = battle->march.rideSpeed() * frameSeconds;
    if (chest.seedphase == 0 && chest.object.y() <= View::ground() + battle->lands.carbuildingposymin) {
        chest.goldchestwait = 1;
        chest.seedphase = 1;
        chest.spdy = 0;
        creategoldchestwave(chest.object.position());
    } else if (chest.seedphase == 1 && runsOut(chest.goldchestwait)) {
        chest.selama = 5;
        chest.seedphase = 2;
        openthisgoldchest(chest.object);
    }
}

void tendSeed(hitcolliderscript& seed) {
    Object& object = seed.object;
    if (seed.seedphase == 2) object.moveBy(-0.01f, 0);
    if (seed.seedphase == 1) battle->march.takeAlong(object);  // one that bursts does so ahead
    if (seed.seedphase == 0 && object.x() > View::fog()) {
        object.setX(View::fog() - 1);
        seed.seeddonelaunch();
    }
    if (object.x() < View::left() - lostBeyond) return object.destroy();
    if (seed.selama > 0) return;
    if (seed.seedphase == 0) return seed.seeddonelaunch();
    if (seed.seedphase == 1) {
        Doomterra::takeseed(object);
        object.destroy();
    }
}

}  // namespace

void hitcolliderscript::groundwavetimer() {
    if (isfireball == "doomterrawave") {
        weakenWave(*this, 0.01f);
        raiseGoldPillars(*this);
    }
    if (runsOut(selama)) return object.destroy();
    object.moveBy(spdx * 0.15f, 0);
    if (object.nameHas("colliderhitemp") && trailDue(sparkletimer, 0.02f)) battle->effects.createempsparkle(object);
    if (object.x() > View::fog() || object.x() < View::left()) object.destroy();
}

void hitcolliderscript::fireballtimer() {
    drawStraightTrail(*this);
    if (isfireball == "boomerang") steerBoomerang(*this);
    if (!alive()) return;
    object.moveBy(spdx, spdy);
    ageStraightShot(*this);
    if (alive()) endAtTheEdges(*this);
}

void hitcolliderscript::buildingfireballtimer() {
    if (tipemovement != 0) {
        object.moveBy(spdx * 0.5f, spdy * 0.5f);
        spdy -= gravity * 0.5f;
    } else {
        object.moveBy(spdx, spdy);
        if (isfireball == "hadoken") stretchHadoken(*this);
    }
    if (isfireball == "gravityfield") turnGravityField(*this);
    if (!alive()) return;

    const Box view = Camera::view();
    const Vec3 at = object.position();
    const bool outside = at.x <= view.left || at.x >= view.right || at.y <= view.bottom || at.y >= view.top;
    if (passesEdges ? isfireball == "hadoken" && at.x >= view.right : outside) selama = 0;
    if (at.y >= view.top && (isfireball == "funnelshot" || isfireball == "towerfunnelshot"))
        bringFunnelShotDown(*this, view);
    if (isfireball == "goldchest") landGoldChest(*this);

    selama -= frameSeconds;
    if (isfireball == "seed") return tendSeed(*this);
    // A shot that may leave the screen and has missed the street would fall for a quarter of an hour.
    if (selama <= 0 || at.y < view.bottom - lostBeyond) return object.destroy();

    if (--particletime > 0) return;
    particletime = Effects::quality();
    if (object.nameHas("fxzrexfirezrex") || object.nameHas("fxzrexfirearc")) battle->effects.createboilingrockdust(at);
    else kind().trail.run(*this, object);
}

}  // namespace battle
