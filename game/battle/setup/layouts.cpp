#include "game/battle/setup/layouts.h"

#include "game/battle/endless/blocks.h"
#include "game/battle/setup/cells.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/setup/stage.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

#include <cstdio>

namespace battle {

// "4x2" is two of unit kind 4. What cannot be read is of kind -1.
static List<Layouts::Group> groupsOf(Data cell) {
    List<Layouts::Group> groups;
    for (const std::string& word : wordsOf(cell)) {
        Layouts::Group group;
        if (std::sscanf(word.c_str(), "%4dx%4d", &group.kind, &group.count) != 2) group.kind = -1;
        groups.add(group);
    }
    return groups;
}

void Layouts::load() {
    if (state::splashscript::handover.endlessmode && isCity(currentStage())) {
        recreateworld();
        return;
    }
    for (const Data row : Content::table("layouts")) {
        if (row["stage"].whole() != currentStage()) continue;
        listlanddataused.add(wholesOf(row["buildings"]));
        liststreetdataused.add(row["street"].whole());
        listsoldierdataused.add(groupsOf(row["groups"]));
    }
}

int Layouts::checkpointLand() const {
    for (int land = 0; land < landCount(); ++land)
        if (listlanddataused[land].contains(BuildingKind::checkpoint)) return land;
    return -1;
}

static void checkLand(Check& check, Data row) {
    const int stage = row["stage"].whole();
    const Data buildingKinds = Content::table("buildingkinds");
    for (const int kind : wholesOf(row["buildings"])) {
        const bool exists = kind >= 0 && kind < buildingKinds.size();
        if (kind != BuildingKind::checkpoint && !(exists && buildingKinds[kind]["stages"].wholes().contains(stage)))
            check.complain(row, "stage " + numText(stage) + " does not pool building kind " + numText(kind));
    }
    for (const Layouts::Group& group : groupsOf(row["groups"]))
        if (group.kind < 0 || group.kind >= Content::table("unitkinds").size())
            check.complain(row, "unit kind " + numText(group.kind) + " does not exist");
}

CONTENT_CHECK(layouts) {
    std::array<int, Stage::count> lands{};
    for (const Data row : Content::table("layouts")) {
        const int stage = row["stage"].whole(-1);
        if (stage < 0 || stage >= Stage::count) {
            check.complain(row, "there is no such stage");
            continue;
        }
        if (row["land"].whole() != lands[stage])
            check.complain(row, "land " + numText(lands[stage]) + " belongs in this row");
        lands[stage] = row["land"].whole() + 1;
        checkLand(check, row);
    }
}

}  // namespace battle
