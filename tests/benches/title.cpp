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

// A logic frame of the busiest captures. To stay under 0.5 ms.
void capture(benchmark::State& timer, const std::string& name) {
    tests::Player player;
    player.play("capture " + name + "\nkey Keypad0\nrun 6");
    for (auto _ : timer) player.step();
    timer.counters["objects"] = World::liveObjects();
}
BENCHMARK_CAPTURE(capture, title, "title")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(capture, skin, "skin")->Unit(benchmark::kMillisecond);

}  // namespace
