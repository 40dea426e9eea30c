// Nebular's omnipotence over three voids and two holes, with fifteen pulse rocks.
// The mean logic frame is to stay under 0.5 ms, and the objects are to go again.
#include "game/battle/vorl/nebular/nebular.h"

#include "tests/benches/busyvorl.h"

namespace {

void nebularAtItsBusiest(benchmark::State& timing) {
    using battle::Nebular;
    tests::BusyVorl game{battle::Vorl::nebular, 20, "set vorlskinchoosen[5] 8"};
    timing.counters["before"] = World::liveObjects();
    int frame = 0, most = 0;
    for ([[maybe_unused]] auto pass : timing) {
        if (frame++ % 500 == 0) {
            timing.PauseTiming();
            game.play("trample 4");  // on to houses that still stand
            timing.ResumeTiming();
            battle::room<Nebular>().goholeinspace();
            Nebular::goskillvoid();
            Nebular::goomnipotent();
        }
        tests::trample(game);
        most = std::max<int>(most, World::liveObjects());
    }
    game.play("trample 10");
    timing.counters["most"] = most;
    game.count(timing);
}
BENCHMARK(nebularAtItsBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
