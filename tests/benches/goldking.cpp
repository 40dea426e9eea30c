// Goldking with Midas and two chests every five seconds, six flails and both lasers.
// The mean logic frame is to stay under 0.5 ms.
#include "game/battle/vorl/goldking/goldking.h"

#include "tests/benches/busyvorl.h"

namespace {

using battle::battle;

void goldkingAtHisBusiest(benchmark::State& timing) {
    tests::BusyVorl game{battle::Vorl::goldking, 5};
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
    game.count(timing);
}
BENCHMARK(goldkingAtHisBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
