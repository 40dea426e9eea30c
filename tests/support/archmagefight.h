#pragma once

#include "game/battle/bosses/boss3/boss3.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/setup/stats.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/deaths.h"
#include "game/state/stage.h"
#include "tests/support/bossfight.h"

namespace tests {

// The third boss's fight at its first moment, alone with a vorl without armour. He waits to be told his move.
class ArchmageFight : public BossArrival {
public:
    enum Move { pushBack, army, blueCircle, greenCircle, trick, cards };

    explicit ArchmageFight(const std::string& prepare = "") : BossArrival(7, state::Stage::highkeep, 0, prepare) {
        for (const Obj& straggler : List<Obj>(battle::battle->crowd.humanlist))
            if (straggler) battle::battle->deaths.destroythishuman(*straggler);
        afterFrame = [] {
            if (battle::battle->fight.onbossfight) boss().boss1beha = "idle";
        };
        click("btnskipstory");
        run(0.7f);  // his first star
        afterFrame = nullptr;
        battle::battle->stats.vorlarmor = 0;
    }

    // As if he had decided on it.
    void order(Move move) {
        static const char* const approaches[]{"boss3gowave",  "boss3gosummonarmy", "boss3goblue",
                                              "boss3gogreen", "boss3gofakeone",    "boss3goultimate"};
        boss().object.get<battle::Boss3>().boss1lastorder = move;
        boss().boss1beha = approaches[move];
        boss().boss1goultimate = move == cards;
    }

    bool reaches(const std::string& behaviour, float seconds = 10) {
        return until([&] { return boss().boss1beha == behaviour; }, seconds);
    }

private:
    static battle::buildingscript& boss() { return battle::battle->fight.boss(); }
};

}  // namespace tests
