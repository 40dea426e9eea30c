#include "game/battle/vorl/shots.h"

#include "game/battle/loop/angles.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/state/splashscript.h"
#include "game/state/tuning.h"

namespace battle {

namespace {

constexpr float laserLength = 0.32f;  // at scale 1

}  // namespace

void Shots::shootlazerfromhere(Vec3 postarget, Vec3 pos, int damage, const Template& objlazer,
                               const Template& fximpacte, bool burns) {
    Object& beam = spawn(objlazer, postarget, *battle->mcvorl);
    beam.setRotation(askangle(postarget, pos));
    beam.setScaleX((pos - postarget).xy().length() / laserLength);
    if (!fximpacte) return;

    Object& impact = spawn(fximpacte, {pos.x, pos.y});
    if (const Obj look = impact.part("mc1")) look->setState(Random::below(3));
    hitcolliderscript& attack = impact.get<hitcolliderscript>();
    attack.damage = damage;
    attack.isalazer = true;
    if (burns) attack.burndamage = state::splashscript::tuning.lazerbeamburnstructuredamage;
}

}  // namespace battle
