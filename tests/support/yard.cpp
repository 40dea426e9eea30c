#include "tests/support/yard.h"

#include <utility>

#include "game/battle/bosses/boss6/godcloud.h"
#include "game/battle/cityobjects/bgcarscript.h"
#include "game/battle/cityobjects/vehicles.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/score.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/layouts.h"
#include "game/battle/setup/pools.h"
#include "game/battle/units/crowd.h"

namespace tests {

using battle::battle;
using battle::buildingscript;

static const Template mcbullet5{"mcbullet5"};

Yard::Yard(int stage, int vorl, const std::string& prepare) : SmallBattle(7, stage, vorl, prepare) {
    battle->march.cameramovespd = battle->march.titlebonusspeed = 0;
    step(5);
    battle::room<battle::GodCloud>().godcloudtime = -1;
    clear();
    battle->score.vorlpts = 0;  // it has trodden on a thing or two by now
    afterFrame = [this] {
        if (!battle) return;
        damageTaken += battle->health.vorlhptemp - battle->health.vorlhp;
        battle->health.vorlhp = battle->health.vorlhptemp;
    };
    step();
}

void Yard::clear() {
    for (const Obj& standing : List<Obj>(battle->pools.buildinglist))
        if (standing) battle->pools.destroythisbuilding(standing->get<buildingscript>().buildingno);
    for (const Obj& road : battle->lands.roadlist)
        for (const Obj& detail : road->children())
            if (detail->find<buildingscript>()) detail->destroy();
    for (const Obj& human : List<Obj>(battle->crowd.humanlist))
        if (human) human->destroy();
    battle->crowd.humanlist.clear();
}

buildingscript& Yard::building(int kind, float aheadOfVorl) {
    return addBuilding(kind, aheadOfVorl).get<buildingscript>();
}

buildingscript& Yard::buildingOfALand(int kind, float aheadOfVorl) {
    battle::Layouts& layouts = battle->layouts;
    const auto hasIt = [&](const List<int>& land) { return land.contains(kind); };
    const auto home = std::ranges::find_if(layouts.listlanddataused, hasIt);
    const int index = home == layouts.listlanddataused.end() ? 0 : home - layouts.listlanddataused.begin();
    const List<int> planned = std::exchange(layouts.listlanddataused[index], {kind});
    layouts.liststreetdataused[index] = 0;
    layouts.listsoldierdataused[index].clear();
    battle->lands.secretspawnchance = -1;
    battle->lands.vorlpositionland = index;
    battle->lands.generateland();
    layouts.listlanddataused[index] = planned;

    Object& built = *battle->pools.buildinglist.back();
    const float way = battle->mcvorl->x() + aheadOfVorl - built.x();
    built.moveBy(way, 0);
    for (const Obj& human : battle->crowd.humanlist) human->moveBy(way, 0);
    return built.get<buildingscript>();
}

buildingscript& Yard::machine(int unitKind, float aheadOfVorl) {
    const Vec3 at{battle->mcvorl->x() + aheadOfVorl, battle::View::ground() + battle->lands.carbuildingposymax};
    Object& copy = spawn(battle->kinds.humanlinkagelist[unitKind][0], at);
    battle->vehicles.datathisobject(copy, unitKind, at.x);
    return copy.get<buildingscript>();
}

Litter::Litter() {
    Object& mark = Object::create("mark");
    newestBefore = mark.birth();
    mark.destroy();
}

std::string Litter::left() const {
    std::map<std::string, int> counts;
    for (const Object* thing : World::roots()) {
        if (thing->birth() <= newestBefore || !thing->alive() || !thing->active()) continue;
        if (thing->find<battle::bgcarscript>() || thing->nameHas("fxlocomotivesmoke")) continue;
        if (thing->layer == Layer::named("pickup") || thing->isCopyOf(mcbullet5)) continue;  // both wait for the vorl
        ++counts[thing->name()];
    }
    std::string names;
    for (const auto& [name, count] : counts) names += numText(count) + " " + name + "; ";
    return names;
}

void strike(buildingscript& target, int damage, const std::string& attacker, int burn) {
    target.kurangihpku(damage, target.object.position(), false, false, attacker, burn);
}

}  // namespace tests
