// What the benches of single vorls share.
#pragma once

#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace tests {

// A maxed-out vorl that has trampled the first city for so many seconds, with effects at their fullest.
class BusyVorl : public SmallBattle {
public:
    BusyVorl(int vorl, int seconds, const std::string& prepare = "")
        : SmallBattle(7, 0, vorl, "maxout " + numText(vorl) + "\nset vorlresolutionquality 2\n" + prepare) {
        play("trample " + numText(seconds));
    }

    // Whatever it costs, and however long it would cool down.
    static void cast(int slot) {
        battle::Skills& skills = battle::battle->skills;
        skills.vorlrage = skills.vorlragetemp;
        skills.btnskilllist[slot]->get<battle::skillscript>().cd = 0;
        skills.preuseskill(slot);
    }

    static void count(benchmark::State& timing) {
        timing.counters["objects"] = World::liveObjects();
        timing.counters["faults"] = World::faults();
    }
};

}  // namespace tests
