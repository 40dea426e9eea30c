// A logic frame of Azurath with seven golems in the rain, under its blizzard or with its jet.
#include "game/battle/vorl/azurath/azurath.h"
#include "game/battle/units/crowd.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace {

using battle::Azurath;
using battle::battle;

void cast(int slot) {
    battle->skills.vorlrage = battle->skills.vorlragetemp;
    battle->skills.btnskilllist[slot]->get<battle::skillscript>().cd = 0;
    battle->skills.preuseskill(slot);
}

void azurath(benchmark::State& timing, int slot) {
    tests::SmallBattle game{7, 0, 1, "maxout 1\nset vorlskinchoosen[1] 5\nset vorlresolutionquality 2"};
    game.play("trample 20");
    const Azurath& vorl = battle::room<Azurath>();
    while (!vorl.iceshardnow.empty()) cast(Azurath::golemSlot);
    int mostObjects = 0;
    for ([[maybe_unused]] auto frame : timing) {
        if (!vorl.iceshardnow.empty()) cast(Azurath::golemSlot);
        if (vorl.rainduration <= 0) cast(Azurath::rainSlot);
        if (vorl.hydropumpduration <= 0 && battle->skills.boletekenskill()) cast(slot);
        tests::trample(game);
        mostObjects = std::max<int>(mostObjects, World::liveObjects());
    }
    timing.counters["golems"] = battle->crowd.summonlist.size();
    timing.counters["objects"] = mostObjects;
}
BENCHMARK_CAPTURE(azurath, blizzard, Azurath::blizzardSlot)->Iterations(2000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(azurath, jet, Azurath::jetSlot)->Iterations(2000)->Unit(benchmark::kMillisecond);

}  // namespace
