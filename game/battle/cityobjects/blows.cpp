#include "game/battle/cityobjects/blows.h"

#include "game/battle/vorl/played.h"

namespace battle {

BuildingBlows::Rule::Rule(Data row)
    : blow(row), vorl(row["vorl"].whole(-1)), skin(row["skin"].whole(-1)), skill(row["skill"].whole(-1)) {}

bool BuildingBlows::Rule::holds(Word attacker) const {
    return blow(attacker) && (vorl < 0 || Played::is(vorl)) && (skin < 0 || Played::wears(skin)) &&
           (skill < 0 || Played::mastered(skill - 1));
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
