// Goldking with Midas and two chests every five seconds, six flails and both lasers.
// The mean logic frame is to stay under 0.5 ms.
#include "game/battle/vorl/goldking/goldking.h"

#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace {

using battle::battle;

void goldkingAtHisBusiest(benchmark::State& timing) {
    tests::SmallBattle game{7, 0, battle::Vorl::goldking, "maxout 6\nset vorlresolutionquality 2"};
    game.play("trample 5");
    auto& king = battle::room<battle::Goldking>();
    int frame = 0;
    for ([[maybe_unused]] auto pass : timing) {
        battle->skills.vorlrage = 650;
        if (frame++ % 500 == 0) {
            king.gomidas();
            king.goskillgoldchest();
            king.gogoldflail();
            king.gogoldkinglazer();
        }
        tests::trample(game);
    }
    timing.counters["objects"] = World::liveObjects();
    timing.counters["faults"] = World::faults();
}
BENCHMARK(goldkingAtHisBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
