#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class buildingscript;

// What a row of vehiclearrivals.yaml may `set`. A kind enters the fields of its own from its own file, as hawkmen do.
struct VehicleField {
    buildingscript& vehicle;
    float value;
};
using VehicleFields = Behaviours<const VehicleField>;

// Turns a placed copy into a vehicle or flyer of a unit kind, and keeps the one siren of the street.
// Where each kind appears and how it sets off is in content/tables/vehiclearrivals.yaml.
class Vehicles : public Room {
public:
    FIELD(int, sirencd, 1);  // police cars to come up to the next siren; 0 while one is out
    FIELD(int, sirencdtemp, 3);

    static constexpr int placedExactly = 999;  // as `rocketformationno`: it stands at `bypassloc`
    void datathisobject(Object& objtakercar, int ke, float jadiposcar, int rocketformationno = 0, Vec3 bypassloc = {});
    void stopsiren(buildingscript& vehicle);              // if it has the siren; one of the next police cars gets it
    static void giveFirstState(buildingscript& vehicle);  // and its speeds, by `cartipe`

private:
    void equip(buildingscript& vehicle, bool summoned);
};

}  // namespace battle
