#include "game/battle/setup/lands.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace {

// The fifth city pools the most buildings.
void OpenLargestStage(benchmark::State& timing) {
    tests::SmallBattle game;
    for (auto _ : timing) tests::openBattle(game, 4, 0);
}
BENCHMARK(OpenLargestStage)->Unit(benchmark::kMillisecond);

void BuildLand(benchmark::State& timing) {
    tests::SmallBattle game;
    for (auto _ : timing) battle::battle->lands.generateland();
}
BENCHMARK(BuildLand)->Iterations(20)->Unit(benchmark::kMillisecond);

void FrameOfWalking(benchmark::State& timing) {
    tests::SmallBattle game;
    for (auto _ : timing) tests::trample(game);
}
BENCHMARK(FrameOfWalking)->Iterations(10000)->Unit(benchmark::kMillisecond);

}  // namespace
