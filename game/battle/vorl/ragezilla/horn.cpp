// The laser of Zividodur's horn, its chain of zaps, and the charge that it gathers between two shots.
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/ragezilla/ragezilla.h"
#include "game/battle/vorl/ragezilla/suction.h"
#include "game/battle/vorl/shots.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"

namespace battle {

using state::splashscript;

namespace {

using enum Ragezilla::Mutation;
using enum Ragezilla::Skin;

const Template fxlazer{"fxlazer"}, fxlazerbehind{"fxlazerbehind"}, fxlazerblase{"fxlazerblase"},
    fxlazerhitsmall{"fxlazerhitsmall"};

constexpr int striking = 1, laserSound = 6;
constexpr float powerupbeamjedatemp = 0.5f, powerupbeammaxtimetemp = 2, powerupbeamparticletimetemp = 0.05f;

void zap(Vec3 from, Vec3 to, float damage, const Template& beam = fxlazer) {
    battle->shots.shootlazerfromhere(from, to, ceilwhole(damage), beam, fxlazerhitsmall, Played::wears(deepSea));
}

void zapFromHorn(Vec3 to, float damage) {
    const Vec3 from = theVorl().mchornlazerpoint->position() +
                      Vec3{Random::range(-150, 150) / 1000.f, Random::range(-150, 150) / 1000.f};
    spawn(fxlazerblase, from, *battle->mcvorl);
    const bool overHisFace = to.x - from.x < 0.6f * (from.y - to.y);
    zap(from, to, damage, overHisFace ? fxlazerbehind : fxlazer);
}

// Each link starts where the last one ended, and none is hit twice.
void chain(Vec3 from, float damage) {
    List<Obj> targets = battle->targets.mintatargetzap(from, 1);
    for (int links = ceilwhole(Played::mutation(sharingIsCaring)); links > 0 && !targets.empty(); --links) {
        const int index = Random::below(targets.size());
        const Vec3 to = Targets::mintarandompos(*targets[index]);
        zap(std::exchange(from, to), to, damage * Played::mutation2(sharingIsCaring));
        targets.removeAt(index);
    }
}

int chargedBeams(float charge) {
    const float strength = Played::mutation(countToTen);
    return ceilwhole(charge * (strength < 0.9f ? strength : 1) + Played::skinValue(toxicGreen));
}

}  // namespace

void Ragezilla::hornLaser(Vec3 pos, int cost) {
    battle->sounds.channelthisaudio(laserSound);
    battle->attacks.spend(cost);
    theVorl().mchorn->setState(striking);
    const float damage = room<Suction>().buffed(battle->attacks.attackDamage(splashscript::handover.zapdamage));
    zapFromHorn(pos, damage);
    if (Played::owns(sharingIsCaring)) chain(pos, damage);

    const int beams = chargedBeams(powerupbeampercennow);
    dischargeBeam();
    if (beams <= 0) return;
    const List<Obj> targets = battle->targets.mintatargetzap(pos, 1);
    for (int i = 0; i < beams && !targets.empty(); ++i)
        zapFromHorn(Targets::mintarandompos(*Random::pick(targets)), damage);
}

void Ragezilla::chargeBeam() {
    if (!powerupbeamenabled) return;
    const ragezillarig& rig = ragezillarig::worn();
    const float full = Played::mutation(countToTen);
    if (!runsOut(powerupbeamjeda)) {
        rig.fxpowerupbeam->hide();
        rig.fxpowerupbeamfull->hide();
    } else if (powerupbeampercennow >= full) {
        rig.fxpowerupbeamfull->show();
    } else {
        beamSpark();
        powerupbeampercennow = std::min(full, powerupbeampercennow + full / (powerupbeammaxtimetemp / frameSeconds));
        powerupbeammaxtime += frameSeconds;
        rig.fxpowerupbeam->show();
        rig.fxpowerupbeam->setState(std::clamp(ceilwhole(powerupbeammaxtime / powerupbeammaxtimetemp * 4) - 1, 0, 3));
    }
}

void Ragezilla::beamSpark() {
    if (!due(powerupbeamparticletime, powerupbeamparticletimetemp)) return;
    const Vec3 beam = ragezillarig::worn().fxpowerupbeam->position();
    Object& spark = spawnAsh(beam + Vec3{Random::real(-0.75f, 0.75f), Random::real(-0.75f, 0.75f)});
    spark.setParent(*theVorl().mcbody);
    missilescript& mover = spark.get<missilescript>();
    mover.aim(spark.position(), beam, Random::between(5, 9) / 100.f);
    mover.gotimer();
}

void Ragezilla::dischargeBeam() {
    if (!powerupbeamenabled) return;
    powerupbeampercennow = powerupbeammaxtime = 0;
    powerupbeamjeda = powerupbeamjedatemp;
}

}  // namespace battle
