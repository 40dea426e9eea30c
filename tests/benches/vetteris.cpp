// Vetteris under Mad Hive with its Orbital Laser, all at the top. The mean logic frame is to stay under 0.5 ms,
// and `objects` is to fall back once the skills are over.
#include "game/battle/vorl/vetteris/vetteris.h"

#include "game/battle/vorl/holds.h"
#include "tests/benches/busyvorl.h"

namespace {

void vetterisAtItsBusiest(benchmark::State& timing) {
    tests::BusyVorl game{battle::Vorl::vetteris, 20};
    timing.counters["before"] = World::liveObjects();
    auto& tortoise = battle::room<battle::Vetteris>();
    for ([[maybe_unused]] auto pass : timing) {
        if (!tortoise.hiveRuns()) tortoise.goskilldementedhive();
        if (tortoise.orbicularlazerduration == -1) tortoise.goskillorbicularlazer();
        tests::trample(game);
    }
    timing.counters["objects"] = World::liveObjects();
    battle::battle->holds.vorlbalikindefault();
    game.play("trample 10");
    timing.counters["after"] = World::liveObjects();
    timing.counters["faults"] = World::faults();
}
BENCHMARK(vetterisAtItsBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
