#include "game/battle/units/waves.h"

#include "game/battle/cityobjects/vehicles.h"
#include "game/battle/effects/amount.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/setup.h"
#include "game/battle/units/crowd.h"

namespace battle {
namespace {

const Template mcspawndummy{"mcspawndummy"};

enum UnitKind { rifleman = 0, rocketSoldier = 3, futurer = 43 };

}  // namespace

void Waves::spawnsoldierforboss1(int ke) {
    const Lands& lands = battle->lands;
    if (ke == rifleman || ke == rocketSoldier) {
        if (currentStage() != Stage::sunnyside) return;
        Object& point = spawn(mcspawndummy, {View::right(), View::ground() + lands.streetbuildingposymin});
        battle->crowd.createhumanonthis(point, "soldier", 999, ke, false, "charge", "street", 0);
        point.destroy();
        return;
    }
    const float lane = std::lerp(lands.carbuildingposymin, lands.carbuildingposymax, hundredths(0, 99));
    Object& vehicle = spawn(Random::pick(battle->kinds.humanlinkagelist[ke]), {View::right(), View::ground() + lane});
    battle->vehicles.datathisobject(vehicle, ke, vehicle.x());
}

void Waves::createsoldieronthiscar(Object& obje, int amount) {
    const int kind = currentStage() == Stage::neonHarbor || inTutorial() ? futurer : rifleman;
    const std::string way = obje.nameHas("mcfuturercarrier") ? "fallingcool" : "";
    for (int i = 0; i < amount; ++i) battle->crowd.createhumanonthis(obje, "soldier", 0, kind, true, way, "street", 0);
}

void Waves::createcitizenonthiscar(Object& obje) {
    for (int rounds = Random::between(1, 2); rounds > 0; --rounds)
        battle->crowd.createhumanonthis(obje, "civilian", 0, 0, true, "", "street", 0);
}

}  // namespace battle
