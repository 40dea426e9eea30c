#pragma once

#include "game/battle/cityobjects/match.h"

namespace battle {

// content/tables/buildingblows.yaml: what a blow does to a destructible beyond its damage.
struct BuildingBlows {
    // A blow by its name, where it may need a vorl, a skin or a mastered skill.
    struct Rule {
        explicit Rule(Data row);
        bool holds(Word attacker) const;
        Match blow;
        int vorl, skin, skill;  // -1: any
    };
    struct KillQuest {
        explicit KillQuest(Data row) : blow(row), quest(row["quest"].whole()), anyKind(row["anykind"].flag()) {}
        Match blow;
        int quest;
        bool anyKind;
    };

    static const BuildingBlows& table();
    static bool any(const std::vector<Rule>& rules, Word attacker);

    Match noDebris, marked, burnable;  // destructibles
    Match fire;                        // blows
    std::vector<Rule> stuns, freezes, lastsForGood;
    std::vector<KillQuest> killQuests;
};

}  // namespace battle
