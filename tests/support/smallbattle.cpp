#include "tests/support/smallbattle.h"

#include "game/battle/bosses/boss6/godfeet.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/pause.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/pools.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"

namespace tests {

using battle::battle;
using state::splashscript;

void openBattle(Player& player, int stage, int vorl) {
    player.begin();
    if (stage < 0 || stage >= state::Stage::count || vorl < 0 || vorl >= splashscript::progress.vorlexp.size())
        throw LineFailed("there is no such stage or vorl");
    if (battle) battle->pause.showoptions();  // or its last frame would be played by another vorl's rules
    splashscript::readtextasset();            // as the main menu would have
    splashscript::handover.cityselected = stage;
    splashscript::handover.vorlused = vorl;

    // Only a vorl without any experience is shown its help pages.
    const float experience = splashscript::progress.vorlexp[vorl];
    splashscript::progress.vorlexp[vorl] = std::max(experience, 1.f);
    player.open("ingame");
    if (!player.until([] { return battle && battle->mcvorl; }, 0.1f)) throw LineFailed("the battle did not open");
    splashscript::progress.vorlexp[vorl] = experience;
}

SmallBattle::SmallBattle(uint64_t seed, int stage, int vorl, const std::string& prepare) : Player(seed) {
    play(prepare);
    openBattle(*this, stage, vorl);
}

Object& SmallBattle::addBuilding(int kind, float aheadOfVorl) {
    const Vec3 at{battle->mcvorl->x() + aheadOfVorl, battle::View::ground() + battle->lands.buildingposy};
    const int slot = battle->pools.mintapoolingbuildingno(kind);
    const int variant = slot % battle->kinds.buildingdata[kind].size();
    Object& building = *battle->pools.poolingbuilding(kind, slot, variant, at);
    battle->lands.fillBuilding(building, kind, variant);
    return building;
}

static void fellBlocker() {
    const Obj blocker = battle::theVorl().objtriggered;
    if (!blocker || battle->cinematicmode || blocker->get<battle::buildingscript>().tipe == "boss") return;
    battle::buildingscript& building = blocker->get<battle::buildingscript>();
    building.invulnerable = building.eyesclosed = false;
    if (building.hp > 0) building.kurangihpku(building.hp, blocker->position(), false, false, "test", 0);
}

void trample(Player& player) {
    if (battle) {
        battle->health.vorlhp = battle->health.vorlhptemp;
        fellBlocker();
        battle::room<battle::GodFeet>().clickstomped();
    }
    player.step();
}

namespace {

const DriveLine battleLine{"battle", [](Player& player, const List<std::string>& arguments) {
                               openBattle(player, numberAt(arguments, 0), numberAt(arguments, 1));
                           }};

const DriveLine trampleLine{"trample", [](Player& player, const List<std::string>& arguments) {
                                for (int left = framesOf(numberAt(arguments, 0)); left > 0; --left) trample(player);
                            }};

}  // namespace

}  // namespace tests
