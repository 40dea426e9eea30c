// The torch on Vetteris's neck, which burns whatever comes near. Its tank never empties.
#include "game/battle/loop/angles.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vetteris/vetteris.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/tuning.h"

namespace battle {
namespace {

using enum Vetteris::Mutation;
using enum Vetteris::Skin;

const Template fxflamethrowerfire{"fxflamethrowerfire"}, fxflamethrowerfireash{"fxflamethrowerfireash"};

constexpr float usualReach = 3, hiveReach = 6, searchEvery = 0.5f, flameSpeed = 0.075f;
constexpr int stepsToTurn = 20, lit = 1;

Object& torch() { return *vetterisrig::worn().mcbackburner; }

Obj leftmostWithin(float reach) {
    const auto offset = [](const Obj& target) { return target->x() - torch().x(); };
    List<Obj> found = battle->targets.mintatargeticeshard("");
    std::erase_if(found, [&](const Obj& target) { return std::abs(offset(target)) > reach; });
    if (found.empty()) return {};
    return *std::ranges::min_element(found, {}, [&](const Obj& target) { return ceilwhole(offset(target)); });
}

// From -90 to 270: the neck swings over the top.
float upright(float degrees) { return std::remainder(degrees - 90, 360.f) + 90; }

void shootburnerfromhere() {
    battle->sounds.soundbgmflamethrower->sound().keepPlaying();
    const Vec3 nozzle = torch().part("mc2")->position(), end = torch().part("mc3")->position();
    hitcolliderscript& flame = spawn(fxflamethrowerfire, nozzle, *theVorl().mcbody).get<hitcolliderscript>();
    flame.aim(nozzle, end, flameSpeed);
    keepOffTheHull(flame.object);
    if (Vetteris::hiveRuns()) flame.object.setState(lit);
    flame.burndamage = ceilwhole(Played::skinValue(furnace));
    const int burnerdamage =
        ceilwhole(ceilwhole(Played::mutation(backBurner)) * (1 + Played::skinValue(gunmetal) / 100));
    flame.gocasualmissile(ceilwhole(battle->attacks.attackDamage(burnerdamage)), "burner");
}

void burnOut(hitcolliderscript& flame) {
    Object& ash = spawn(fxflamethrowerfireash, flame.object.position());
    if (Vetteris::hiveRuns()) ash.setState(lit);
    flame.object.destroy();
}
const AttackKind::Entry entry{"burner", [](AttackKind& flame) { flame.end = burnOut; }};

}  // namespace

void Vetteris::burn() {
    if (!Played::owns(backBurner)) return;
    if (due(burnerfindtime, searchEvery)) turnBurner();
    if (!burnertarget) return battle->sounds.soundbgmflamethrower->sound().stop();
    if (due(burneraspd, slowed(state::splashscript::tuning.burneraspd))) shootburnerfromhere();
    if (burnerturnsteps-- > 0) torch().rotateBy(burnerturn);
}

void Vetteris::turnBurner() {
    const float reach = hiveRuns() ? hiveReach : usualReach;
    Object& flameEnd = *torch().part("mc3");
    flameEnd.setLocalPosition({reach, flameEnd.localPosition().y});
    burnertarget = leftmostWithin(reach);
    if (!burnertarget) return;
    const Vec3 aim = Targets::placeOf(*burnertarget) + Vec3{0, burnertarget->sprite().height() / 4};
    const float now = upright(torch().rotation()), wanted = upright(askangle(torch().position(), aim));
    burnerturnsteps = stepsToTurn;
    burnerturn = (wanted - now) / stepsToTurn;
}

}  // namespace battle
