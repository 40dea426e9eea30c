#include "game/battle/cityobjects/blows.h"

#include "game/battle/vorl/played.h"
#include "game/state/splashscript.h"

namespace battle {

using state::splashscript;

bool skillMastered(int skill) {
    return splashscript::progress.vorlskilllvl[splashscript::handover.vorlused][skill - 1] >= 9;
}

BuildingBlows::Rule::Rule(Data row)
    : blow(row), vorl(row["vorl"].whole(-1)), skin(row["skin"].whole(-1)), skill(row["skill"].whole(-1)) {}

bool BuildingBlows::Rule::holds(Word attacker) const {
    return blow(attacker) && (vorl < 0 || vorl == splashscript::handover.vorlused) &&
           (skin < 0 || skin == Played::skin()) && (skill < 0 || skillMastered(skill));
}

bool BuildingBlows::any(const std::vector<Rule>& rules, Word attacker) {
    return std::ranges::any_of(rules, [&](const Rule& rule) { return rule.holds(attacker); });
}

const BuildingBlows& BuildingBlows::table() {
    static const BuildingBlows blows = [] {
        const Data data = Content::table("buildingblows");
        return BuildingBlows{Match(data["nodebris"]),       Match(data["marked"]),
                             Match(data["burnable"]),       Match(data["fire"]),
                             rowsOf<Rule>(data["stuns"]),   rowsOf<Rule>(data["freezes"]),
                             rowsOf<Rule>(data["forgood"]), rowsOf<KillQuest>(data["killquests"])};
    }();
    return blows;
}

}  // namespace battle
