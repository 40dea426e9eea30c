// What the people of a house do when it is hit or falls.
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/setup/pools.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/deaths.h"
#include "game/battle/units/humanscript.h"

#include <ranges>

namespace battle {

void Crowd::shakethisbuilding(int ke) {
    for (const Obj& human : humanlist) {
        if (!human) continue;
        humanscript& unit = human->get<humanscript>();
        if (unit.buildingno != ke || unit.hp < 1 || !unit.isCivilian() || unit.beingPulled()) continue;
        if (Random::below(100) > 20) continue;
        if (unit.behaviorIsOneOf({"idle", "idlephone"})) {
            unit.mintanearestbuildingtorun();
            unit.megorealrun();
        } else {
            unit.megoouttabuilding();
        }
    }
}

void Crowd::thisbuildingdestroyed(int ke, const std::string& tipe) {
    const List<Obj> everybody = humanlist;  // the dead leave the list on the way
    for (const Obj& human : everybody) {
        if (!human) continue;
        humanscript& unit = human->get<humanscript>();
        if (unit.targetbuildingtorun == ke && unit.tipebuildingtorun == tipe) unit.targetbuildingtorun = -1;
        if (unit.buildingno != ke || unit.beingPulled()) continue;
        if (unit.hp <= 0) battle->deaths.destroythishuman(*human);
        else unit.omgmybuildingdestroyed();
    }
}

void Crowd::thisbuildinginvulnerable(int ke) {
    const Obj building = mintabuildingobj(ke);
    if (!building) return;
    building->get<buildingscript>().invulnerable = true;
    building->collider().setEnabled(false);
}

Obj Crowd::mintabuildingobj(int ke) const {
    for (const Obj& building : battle->pools.buildinglist | std::views::reverse)
        if (building && building->get<buildingscript>().buildingno == ke) return building;
    return {};
}

}  // namespace battle
