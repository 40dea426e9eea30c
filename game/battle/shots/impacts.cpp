// What a contact of an attack object does. The rules that go by kind are in content/tables/impacts.yaml.
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/feats.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/targets.h"
#include "game/state/belongings.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/quests.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

using state::splashscript;

constexpr int laserKillsQuest = 6;

void strike(hitcolliderscript& attack, buildingscript& building) {
    const AttackKind& kind = attack.kind();
    if (attack.isalazer && building.sizebangunan == BuildingKind::shieldedTower && !kind.piercing) {
        battle->effects.createlazerdissipates(attack.object.position());
        if (!kind.lasting) attack.object.destroy();
        return;
    }
    if (kind.overhead) return;
    if (kind.target) kind.target.run(attack, building.object);
    else hitBuilding(attack, building.object);
}

void meetBuilding(hitcolliderscript& attack, buildingscript& building) {
    const AttackKind& kind = attack.kind();
    Object& other = building.object;
    if (kind.armament) battle->effects.createsmalldebris(other, "armament");
    if (building.hp < 1 || other.nameHas("mccheckpoint")) return;
    if (!attack.targethit.contains(building.buildingno)) attack.targethit.add(building.buildingno);
    else if (kind.once) return;

    if (!kind.projectile) strike(attack, building);
    else if (!Targets::stopsShots(building.tipe, kind.aimed)) hitBuilding(attack, other);
    else (building.sizebangunan == BuildingKind::shieldedTower ? kind.tower : kind.target).run(attack, other);
}

void meetRoad(hitcolliderscript& attack, Object& road) {
    const AttackKind& kind = attack.kind();
    if (kind.lane && road.nameHas("mcroad" + numText(attack.dotoroad))) {
        kind.lane.run(attack, road);
    } else if (attack.object.nameHas("colliderhitlazer")) {
        constexpr float pavement = 0.3f;  // above a lane; the sight may have left the road since
        const Obj& pointer = splashscript::belongings.mccursortemp;
        Vec3 hole = splashscript::edition.onPhone() || !pointer ? attack.object.position() : pointer->position();
        hole.y = std::min(hole.y, road.y() + pavement);
        battle->effects.createroadholed(hole);
    } else if (road.name() == "mcroad3") {
        kind.road.run(attack, road);
    }
}

// The quest asks for so many kills with one and the same laser.
void countLaserKill(hitcolliderscript& laser) {
    ++laser.humanhitted;
    for (const List<int>& slot : splashscript::progress.vorlquestnumba[splashscript::handover.vorlused])
        if (slot[state::QuestSlot::number] == laserKillsQuest && slot[state::QuestSlot::remaining] <= laser.humanhitted)
            return battle->feats.cekquest(laserKillsQuest, 1);
}

void meetUnit(hitcolliderscript& attack, humanscript& unit) {
    if (unit.invulnerable) return;
    if (const auto seize = attack.kind().seize; seize && seize(attack, unit)) return;

    const bool died = unit.megothit(attack.wholeDamage(), attack.object.name());
    if (attack.kind().unit) attack.kind().unit.run(attack, unit.object);
    else if (died && attack.object.nameHas("colliderhitlazer")) countLaserKill(attack);
}

}  // namespace

void hitcolliderscript::entered(Object& other) {
    if (!battle) return;
    if (auto* building = other.find<buildingscript>()) meetBuilding(*this, *building);
    else if (auto* unit = other.find<humanscript>()) meetUnit(*this, *unit);
    else if (auto* bullet = other.find<bulletscript>()) bullet->kurangihp(wholeDamage());
    else if (other.nameHas("mcroad")) meetRoad(*this, other);
}

}  // namespace battle
