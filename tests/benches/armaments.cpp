// Five busy armaments in a crowded street, and five that search in vain.
// The mean logic frame is to stay under 0.5 ms.
#include "tests/armaments/outfit.h"

#include <benchmark/benchmark.h>

namespace {

using battle::battle;
using A = battle::Armament;

void walkWith(benchmark::State& timing, const List<int>& party, bool inVain) {
    tests::SmallBattle game{7, 0, 0, "set vorlresolutionquality 2\n" + tests::equipping(0, party)};
    for (int slot = 0; inVain && slot < party.size(); ++slot) tests::companion(slot).range = 0.001f;
    game.play("trample 40");
    double people = 0;
    for ([[maybe_unused]] auto pass : timing) {
        tests::trample(game);
        people += battle->crowd.humanlist.size();
    }
    timing.counters["people"] = people / timing.iterations();
    timing.counters["objects"] = World::liveObjects();
    timing.counters["faults"] = World::faults();
}

void armamentsAtTheirBusiest(benchmark::State& timing) {
    walkWith(timing, {A::chatterGun, A::ballista, A::gooDripper, A::vacuum, A::coil}, false);
}

void armamentsWithoutATarget(benchmark::State& timing) {
    walkWith(timing, {A::chatterGun, A::ballista, A::redRexling, A::redDactyl, A::snapper}, true);
}

BENCHMARK(armamentsAtTheirBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);
BENCHMARK(armamentsWithoutATarget)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
