#include "game/battle/setup/pools.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/cityobjects/shieldingscript.h"
#include "game/battle/cityobjects/vehicles.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lists.h"
#include "game/battle/setup/stage.h"

namespace battle {
namespace {

const Template mccity{"mccity"};
const Template mcsky{"mcsky"};
const Template mcfakebuilding{"mcfakebuilding"};
const Template fxbuildingdynamiteexplosion{"fxbuildingdynamiteexplosion"};

constexpr int roadCopies = 3, sceneryCopies = 6;
constexpr int decoyNumber = 9999;

Object& addFreeCopy(List<Obj>& pool, const Template& original) {
    Object& copy = spawn(original);
    if (buildingscript* building = copy.find<buildingscript>()) building->getdefault();
    copy.hide();
    pool.add(copy);
    return copy;
}

// Removes what was hung on the copy while it was last in use.
void strip(Object& copy, const Template& original) {
    const Data ownParts = original.data()["parts"];
    for (const Obj& child : copy.children())
        if (!ownParts[child->key()] || child->isCopy()) child->destroy();
}

Obj takeFree(const List<Obj>& pool, Vec3 pos) {
    const auto free = std::ranges::find_if(pool, [](const Obj& copy) { return !copy->activeSelf(); });
    if (free == pool.end()) return {};
    (*free)->setPosition(pos);
    (*free)->show();
    return *free;
}

}  // namespace

void Pools::createobjectpooling() {
    for (int pass = 0; pass < roadCopies; ++pass)
        for (const Template& road : battle->lists.mcroadlist[currentStage()]) addFreeCopy(poolerroad, road);
    for (int i = 0; i < sceneryCopies; ++i) {
        addFreeCopy(poolercitybg, mccity);
        addFreeCopy(poolersky, mcsky);
    }

    const Kinds& kinds = battle->kinds;
    poolerbuilding.resize(kinds.buildingdata.size());
    for (int kind = 0; kind < kinds.buildingdata.size(); ++kind) {
        if (kind != BuildingKind::checkpoint && !kinds.buildingduniamulailist[currentStage()].contains(kind)) continue;
        List<Obj>& slots = poolerbuilding[kind];
        for (int copies = 0; copies < multiplierpooling || slots.size() < poolingobjectminimal; ++copies)
            for (const Template& variant : kinds.buildingdata[kind]) addFreeCopy(slots, variant);
    }
}

Object& Pools::poolingroad(Vec3 pos, int bypass) {
    const Template& wanted = battle->lists.mcroadlist[currentStage()][bypass];
    const auto free = std::ranges::find_if(
        poolerroad, [&](const Obj& road) { return !road->activeSelf() && road->isCopyOf(wanted); });
    Object& road = free != poolerroad.end() ? **free : addFreeCopy(poolerroad, wanted);
    strip(road, wanted);
    road.setPosition(pos);
    road.show();
    return road;
}

void Pools::unpoolingroad(Object& obje) {
    if (poolerroad.contains(obje)) obje.hide();
    else obje.destroy();
}

Obj Pools::poolingcitybg(Vec3 pos) { return takeFree(poolercitybg, pos); }

Obj Pools::poolingsky(Vec3 pos) { return takeFree(poolersky, pos); }

int Pools::mintapoolingbuildingno(int ke) const {
    const List<Obj>& slots = poolerbuilding[ke];
    for (int slot = 0; slot < slots.size(); ++slot)
        if (slots[slot] && !slots[slot]->activeSelf()) return slot;
    return 0;
}

Obj Pools::poolingbuilding(int ke, int tipe, int nomore, Vec3 pos) {
    if (tipe >= poolerbuilding[ke].size() || !poolerbuilding[ke][tipe]) return {};
    Object& building = *poolerbuilding[ke][tipe];
    if (building.activeSelf()) {  // every copy is in use: this one ends its present life first
        buildinglist.remove(building);
        building.hide();
    }
    building.show();
    strip(building, battle->kinds.buildingdata[ke][nomore]);
    building.get<buildingscript>().beginLife();
    building.setPosition(pos);
    return building;
}

void Pools::unpoolingbuilding(Object& obje, int ke) {
    battle->vehicles.stopsiren(obje.get<buildingscript>());
    const Obj wanted = obje;
    if (std::ranges::any_of(poolerbuilding, [&](const List<Obj>& slots) { return slots.contains(wanted); })) {
        obje.hide();
        return;
    }
    obje.destroy();
    buildinglist[ke] = {};
}

void Pools::destroythisbuilding(int ke) {
    for (int i = 0; i < buildinglist.size(); ++i) {
        const Obj entry = buildinglist[i];
        if (!entry || entry->get<buildingscript>().buildingno != ke) continue;
        unpoolingbuilding(*entry, i);
        buildinglist.removeAt(i);
        return;
    }
}

void Pools::removeshieldforsecret(int ke) {
    const auto shield = std::ranges::find_if(
        shieldinglist, [&](const Obj& entry) { return entry && entry->get<shieldingscript>().bangunanno == ke; });
    if (shield == shieldinglist.end()) return;
    (*shield)->destroy();
    shieldinglist.erase(shield);
}

void Pools::dynamitebuildingfuse(Object& obje) {
    spawn(fxbuildingdynamiteexplosion, obje.position());
    destroythisbuilding(obje.get<buildingscript>().buildingno);
}

void Pools::masuknofakebuilding(Object& obje) {
    Object& decoy = spawn(mcfakebuilding, obje.position(), obje);
    decoy.get<buildingscript>().buildingno = decoyNumber;
    obje.get<buildingscript>().mcfakebuilding = decoy;
}

}  // namespace battle
