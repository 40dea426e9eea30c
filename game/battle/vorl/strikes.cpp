#include "game/battle/vorl/strikes.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/omnipotentbeam.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/targets.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {

namespace {

const Template fxomnipotent{"fxomnipotent"}, fxomnipotentsplash{"fxomnipotentsplash"};
const Template fxthunderfull{"fxthunderfull"}, fxthunderfullsplash{"fxthunderfullsplash"};
const Template fxcolliderhittusk{"fxcolliderhittusk"};

}  // namespace

void Strikes::shootomnipotent(Obj objtarget, Vec3 bypass, const std::string& tipe, float damage) {
    battle->sounds.channelthisaudio(110);
    const Vec3 aim = objtarget ? Targets::mintarandompos(*objtarget) : bypass;
    Object& beam = spawn(tipe == "thunderful" ? fxthunderfull : fxomnipotent, {aim.x, View::top() + 0.25f, aim.z});
    if (battle->fight.onbossfight) passBehindFaces(beam);
    beam.get<omnipotentbeam>().damage = damage;
    beam.get<omnipotentbeam>().goomnipotent(aim);
}

void Strikes::createomnipotentsplash(Vec3 pos, bool thunder, float damage) {
    Object& splash = spawn(thunder ? fxthunderfullsplash : fxomnipotentsplash, pos);
    if (!thunder) splash.setState(Random::below(2));
    if (battle->fight.onbossfight) passBehindFaces(splash, 1);
    hitcolliderscript& attack = splash.get<hitcolliderscript>();
    attack.damage = ceilwhole(battle->skills.skillDamage(damage));
    attack.isalazer = true;
}

void Strikes::createcolliderhittusk(Vec3 pos) {
    hitcolliderscript& blow = spawn(fxcolliderhittusk, pos).get<hitcolliderscript>();
    blow.damage = ceilwhole(battle->attacks.attackDamage(state::splashscript::handover.zapdamage));
    blow.isaclaw = true;
}

}  // namespace battle
