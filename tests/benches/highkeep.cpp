// Highkeep from land 16 on. The mean logic frame is to stay under 0.5 ms.
#include "game/battle/loop/health.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/stage.h"
#include "game/battle/units/crowd.h"
#include "game/battle/vorl/attacks.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace {

using battle::battle;

void highkeepAtLand16(benchmark::State& timing) {
    tests::SmallBattle game{7, battle::Stage::highkeep, 0, "set vorllevel[0] 30\nset vorlresolutionquality 2"};
    game.play("set vorlhptemp 900000");
    while (battle->lands.vorlpositionland <= 16) tests::trample(game);
    int frame = 0, units = 0;
    for ([[maybe_unused]] auto pass : timing) {
        if (frame++ % 25 == 0) battle->attacks.vorlgomeleeattack();
        tests::trample(game);
        units = std::max(units, battle->crowd.humanlist.size());
    }
    timing.counters["units"] = units;
    timing.counters["objects"] = World::liveObjects();
    timing.counters["faults"] = World::faults();
}
BENCHMARK(highkeepAtLand16)->Iterations(2000)->Unit(benchmark::kMillisecond);

}  // namespace
