#include <benchmark/benchmark.h>

#include "tests/support/player.h"

namespace {

// A logic frame of the title while meteors fall without a break. To stay under 1 ms.
void titleWithMeteor(benchmark::State& timer) {
    tests::Player player;
    player.play("scene \"main menu\"\nuntil meteorbigphase = 1 3\nrun 0.5");
    for (auto _ : timer) {
        Watch::write("meteorbigcd", 0);
        player.step();
    }
    timer.counters["objects"] = World::liveObjects();
}
BENCHMARK(titleWithMeteor)->Unit(benchmark::kMillisecond);

}  // namespace
