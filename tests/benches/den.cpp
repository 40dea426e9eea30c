#include "tests/support/player.h"

#include <benchmark/benchmark.h>

namespace {

void OpenDen(benchmark::State& timing) {
    tests::Player player;
    player.open("main menu");
    for (auto _ : timing) {
        player.open("upgrade");
        player.step();
    }
}
BENCHMARK(OpenDen)->Unit(benchmark::kMillisecond);

}  // namespace
