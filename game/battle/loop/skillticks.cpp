#include "game/battle/loop/skillticks.h"

#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {

namespace {

const Template fxchargeline{"fxchargeline"}, fxfireballash{"fxfireballash"};

constexpr int chargeSlot = 4, beamMutation = 10;
constexpr float powerupbeamjedatemp = 0.5f, powerupbeammaxtimetemp = 2, powerupbeamparticletimetemp = 0.05f;

Object& spawnAsh(Vec3 at) {
    Object& ash = spawn(fxfireballash, at);
    ash.setState(Random::below(10));
    return ash;
}

}  // namespace

void SkillTicks::channel() {
    const Holds& holds = battle->holds;
    if (holds.vorlwaittomove > 0 && Played::is(Vorl::ragezilla) && holds.vorlwaitskillno == chargeSlot)
        chargeSparkles();
}

void SkillTicks::chargeSparkles() {
    if ((vorlwaitsound -= frameSeconds) <= 0) {
        vorlwaitsound = 0.25f;
        battle->sounds.channelthisaudio(56);
    }
    if ((vorlchargesparkle -= frameSeconds) > 0) return;
    vorlchargesparkle = 0.02f;
    const Vec3 at =
        theVorl().mcparent->position() + Vec3{Random::range(-500, 200) / 1000.f, Random::range(-800, 800) / 1000.f};
    if (Random::half()) {
        const float speed = Random::range(-5, -10) / 100.f;
        spawn(fxchargeline, at).get<missilescript>().drift(speed, 0, Random::between(5, 9) / 10.f);
    } else {
        const float speed = Random::range(-2, -5) / 100.f, seconds = Random::between(7, 14) / 10.f;
        spawnAsh(at).get<missilescript>().drift(speed, 0, seconds);
    }
}

void SkillTicks::chargeBeam() {
    if (!powerupbeamenabled) return;
    vorlscript& vorl = theVorl();
    const float full = Played::mutation(beamMutation);
    if ((powerupbeamjeda -= frameSeconds) > 0) {
        vorl.fxpowerupbeam->hide();
        vorl.fxpowerupbeamfull->hide();
    } else if (powerupbeampercennow >= full) {
        vorl.fxpowerupbeamfull->show();
    } else {
        beamSpark();
        powerupbeampercennow = std::min(full, powerupbeampercennow + full / (powerupbeammaxtimetemp / frameSeconds));
        powerupbeammaxtime += frameSeconds;
        vorl.fxpowerupbeam->show();
        vorl.fxpowerupbeam->setState(std::clamp(ceilwhole(powerupbeammaxtime / powerupbeammaxtimetemp * 4) - 1, 0, 3));
    }
}

void SkillTicks::beamSpark() {
    if ((powerupbeamparticletime -= frameSeconds) > 0) return;
    powerupbeamparticletime = powerupbeamparticletimetemp;
    const Vec3 beam = theVorl().fxpowerupbeam->position();
    Object& spark = spawnAsh(beam + Vec3{Random::real(-0.75f, 0.75f), Random::real(-0.75f, 0.75f)});
    spark.setParent(*theVorl().mcbody);
    missilescript& mover = spark.get<missilescript>();
    mover.aim(spark.position(), beam, Random::between(5, 9) / 100.f);
    mover.gotimer();
}

void SkillTicks::dischargeBeam() {
    if (!powerupbeamenabled) return;
    powerupbeampercennow = powerupbeammaxtime = 0;
    powerupbeamjeda = powerupbeamjedatemp;
}

}  // namespace battle
