// Zividodur's heavy feet: every few steps one of them sends a wave through the street.
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/ragezilla/ragezilla.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/ui/parentscript.h"

namespace battle {

using ui::parentscript;

namespace {

using enum Ragezilla::Mutation;

const Template fxgroundstompwave{"fxgroundstompwave"}, fxcolliderhitgroundstomp{"fxcolliderhitgroundstomp"},
    fxgroundstomp{"fxgroundstomp"};
constexpr int stampSound = 28;

Object& foot(int ke) { return ke == 2 ? *theVorl().mcfoot2 : *theVorl().mcfoot; }

}  // namespace

void Ragezilla::goprefootstomp(int ke) {
    if (footstompenabled && footstompcounter <= 0) gogroundstompline(ke);
}

void Ragezilla::gofootstompcharge(int ke) {
    if (!footstompenabled || --footstompcounter >= 0 || battle->cinematicmode) return;
    gogroundstompwave(ke);
    footstompcounter = footstompcountertemp;
}

void Ragezilla::gogroundstompwave(int ke) {
    battle->sounds.channelthisaudio(stampSound);
    spawn(fxgroundstompwave, foot(ke).position());
    spawn(fxcolliderhitgroundstomp, foot(ke).position())
        .get<hitcolliderscript>()
        .gogroundstomptimer(ceilwhole(Played::mutation(heavyFeet)), Played::mutation2(heavyFeet), 1);
    battle->view.gocamshake();
}

void Ragezilla::gogroundstompline(int ke) {
    Object& sole = foot(ke);
    for (int i = 0; i < 4; ++i) {
        const Vec3 start = sole.position() + Vec3{Random::range(-500, 500) / 1000.f, Random::range(500, 1000) / 1000.f};
        Object& streak = spawn(fxgroundstomp, start);
        streak.setState(Random::below(2));
        streak.setParent(sole);
        missilescript& mover = streak.get<missilescript>();
        mover.aim(start, {start.x, sole.y()}, Random::range(5, 10) / 100.f);
        mover.gotimer();
    }
}

// The rig also walks where there is no battle.
RELAY(parentscript, prechargekakiouter) {
    if (battle) room<Ragezilla>().goprefootstomp(1);
}
RELAY(parentscript, prechargekakiinner) {
    if (battle) room<Ragezilla>().goprefootstomp(2);
}
RELAY(parentscript, chargekakiouter) {
    if (battle) room<Ragezilla>().gofootstompcharge(1);
}
RELAY(parentscript, chargekakiinner) {
    if (battle) room<Ragezilla>().gofootstompcharge(2);
}

}  // namespace battle
