#include "game/battle/vorl/strikes.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/loop/draworder.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/nebular/nebular.h"
#include "game/battle/vorl/omnipotentbeam.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/targets.h"

namespace battle {

namespace {

const Template fxomnipotent{"fxomnipotent"}, fxomnipotentsplash{"fxomnipotentsplash"};
const Template fxthunderfull{"fxthunderfull"}, fxthunderfullsplash{"fxthunderfullsplash"};
const Template fxcolliderhittusk{"fxcolliderhittusk"};

}  // namespace

void Strikes::shootomnipotent(Obj objtarget, Vec3 bypass, const std::string& tipe) {
    battle->sounds.channelthisaudio(110);
    const Vec3 aim = objtarget ? Targets::mintarandompos(*objtarget) : bypass;
    Object& beam = spawn(tipe == "thunderful" ? fxthunderfull : fxomnipotent, {aim.x, View::top() + 0.25f, aim.z});
    if (battle->fight.onbossfight) passBehindFaces(beam);
    beam.get<omnipotentbeam>().goomnipotent(aim);
}

void Strikes::createomnipotentsplash(Vec3 pos, bool thunder) {
    Object& splash = spawn(thunder ? fxthunderfullsplash : fxomnipotentsplash, pos);
    if (!thunder) splash.setState(Random::below(2));
    if (battle->fight.onbossfight) passBehindFaces(splash, 1);
    hitcolliderscript& attack = splash.get<hitcolliderscript>();
    const float base = thunder ? battle->kinds.fireballdamage : ceilwhole(Played::skill(Nebular::omnipotentSlot));
    attack.damage = ceilwhole(battle->skills.skillDamage(base));
    attack.isalazer = true;
}

void Strikes::createcolliderhittusk(Vec3 pos) {
    hitcolliderscript& blow = spawn(fxcolliderhittusk, pos).get<hitcolliderscript>();
    blow.damage = ceilwhole(battle->attacks.attackDamage(state::splashscript::handover.zapdamage));
    blow.isaclaw = true;
}

}  // namespace battle
