// Each city at endless level 20, and the hardest pumpkin. The mean logic frame is to stay under 0.5 ms.
#include "game/battle/loop/checkpoints.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/stage.h"
#include "game/battle/units/crowd.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace {

using battle::battle;

const std::string attacking =
    "set vorlresolutionquality 2\nset vorlautoattackbool[0] 1\nset vorlautoattackbool2[0] 1\nmove 900 400\n";

void measure(benchmark::State& timing, tests::Player& game) {
    int units = 0;
    for ([[maybe_unused]] auto frame : timing) {
        tests::trample(game);
        units = std::max(units, battle->crowd.humanlist.size());
    }
    timing.counters["units"] = units;
    timing.counters["objects"] = World::liveObjects();
    timing.counters["faults"] = World::faults();
}

void endlessAtLevel20(benchmark::State& timing) {
    tests::SmallBattle game{7, static_cast<int>(timing.range()), 0,
                            attacking + "set endlessmode 1\nset vorllevel[0] 9999"};
    battle->checkpoints.endlesslevel = 20;
    while (battle->lands.vorlpositionland <= 13) tests::trample(game);  // the first block was drawn at level 0
    measure(timing, game);
}
BENCHMARK(endlessAtLevel20)->DenseRange(0, 5)->Iterations(3000)->Unit(benchmark::kMillisecond);

void hardPumpkin(benchmark::State& timing) {
    tests::SmallBattle game{7, battle::Stage::halloween, 0,
                            attacking + "set citycheckpointselected 2\nset vorllevel[0] 30"};
    game.play("until pumpkintimer > 0 8\nrun 5");
    measure(timing, game);
}
BENCHMARK(hardPumpkin)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
