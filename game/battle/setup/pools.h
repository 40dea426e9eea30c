#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The roads, skylines, skies and buildings of a battle, made once and lent out: a copy is free
// while it is inactive. It also keeps the list of all destructibles that stand in the city.
class Pools : public Room {
public:
    FIELD(List<Obj>, buildinglist);  // in placing order; entries may be empty
    FIELD(List<Obj>, shieldinglist);
    FIELD(int, buildingcounterno, 0);  // the next `buildingno`
    List<Obj> poolerroad, poolercitybg, poolersky;
    List<List<Obj>> poolerbuilding;  // by kind and slot; no slots for kinds that the stage does not use
    int multiplierpooling = 3, poolingobjectminimal = 10;

    void createobjectpooling();
    Object& poolingroad(Vec3 pos, int bypass);  // `bypass` is the variant of the stage's roads
    void unpoolingroad(Object& obje);
    Obj poolingcitybg(Vec3 pos);
    Obj poolingsky(Vec3 pos);
    int mintapoolingbuildingno(int ke) const;                     // the first free slot of that kind, else 0
    Obj poolingbuilding(int ke, int tipe, int nomore, Vec3 pos);  // kind, slot, variant
    void unpoolingbuilding(Object& obje, int ke);                 // `ke`: its index in buildinglist
    void destroythisbuilding(int ke);                             // by `buildingno`
    void dynamitebuildingfuse(Object& obje);
    void masuknofakebuilding(Object& obje);
    void removeshieldforsecret(int ke);  // by `buildingno`
};

}  // namespace battle
