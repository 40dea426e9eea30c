// With their mutation, Nullisar's spines fly off in a fan every few seconds.
#include "game/battle/loop/angles.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/stats.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/nullisar/nullisar.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/weapon.h"

namespace battle {
namespace {

using enum Nullisar::Mutation;

const Template mcnebularspines{"mcnebularspines"};
constexpr int bristling = 1, volleySound = 71;
constexpr float secondsBetweenVolleys = 5, spineSpeed = 0.15f;

void fill(Weapon& spines) {
    spines.fire = [](const Weapon::Shot& shot) {
        Object& fan = *nullisarrig::worn().mcspikemader;
        fan.setRotation(askangle(fan.position(), shot.aim));
    };
}
const Weapon::Entry entry{"spines", fill};

void nullisarspikenow() {
    nullisarrig::worn().mcspines->setState(bristling);
    battle->sounds.channelthisaudio(volleySound);
    const int damage = ceilwhole(ceilwhole(Played::mutation2(spines)) * battle->coins.damageFactor());
    for (const Obj& point : nullisarrig::worn().mcnullisarspinetarget) {
        const Vec3 from = point->position(), aim = point->child(0).position();
        hitcolliderscript& spine = spawn(mcnebularspines, from).get<hitcolliderscript>();
        spine.aim(from, aim, spineSpeed);
        spine.gocasualmissile(damage, "nullisarspines");
    }
}

}  // namespace

void Nullisar::wearSpinesArmour() {
    if (!Countdowns::expires(nullisarsnipesarmorduration)) return;
    nullisarspinesarmor = 0;
    nullisarrig::worn().mcspines->setState(0);
}

void Nullisar::bristle() {
    if (!battle->stats.nullisarspikeenabled || battle->cinematicmode || battle->health.vorldead) return;
    if (due(nullisarspikecd, secondsBetweenVolleys) && icecshardshoot(*battle->mcvorl, 0, "spines", true))
        nullisarspikenow();
}

}  // namespace battle
