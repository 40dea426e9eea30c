#include "tests/support/yard.h"

#include "game/battle/cityobjects/vehicles.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/score.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/pools.h"
#include "game/battle/units/crowd.h"

namespace tests {

using battle::battle;
using battle::buildingscript;

Yard::Yard(int stage, int vorl, const std::string& prepare) : SmallBattle(7, stage, vorl, prepare) {
    battle->march.cameramovespd = battle->march.titlebonusspeed = 0;
    step(5);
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

buildingscript& Yard::machine(int unitKind, float aheadOfVorl) {
    const Vec3 at{battle->mcvorl->x() + aheadOfVorl, battle::View::ground() + battle->lands.carbuildingposymax};
    Object& copy = spawn(battle->kinds.humanlinkagelist[unitKind][0], at);
    battle->vehicles.datathisobject(copy, unitKind, at.x);
    return copy.get<buildingscript>();
}

void strike(buildingscript& target, int damage, const std::string& attacker, int burn) {
    target.kurangihpku(damage, target.object.position(), false, false, attacker, burn);
}

}  // namespace tests
