// Ezer with seven obelisks under the Light and Vanguard, the Gate and Judgement.
// The mean logic frame is to stay under 0.5 ms.
#include "game/battle/vorl/ezer/ezer.h"

#include "tests/benches/busyvorl.h"

namespace {

void ezerAtHisBusiest(benchmark::State& timing) {
    tests::BusyVorl game{battle::Vorl::ezer, 5};
    auto& ezer = battle::room<battle::Ezer>();
    int frame = 0;
    for ([[maybe_unused]] auto pass : timing) {
        if (ezer.obelisklist.size() < 7) ezer.goskillchildofnu();
        if (frame++ % 500 == 0) {
            ezer.goskilljudgement();
            ezer.goskillvanguard();
            ezer.goskilllightofnu();
            ezer.goskillgateofnu();
        }
        tests::trample(game);
    }
    game.count(timing);
}
BENCHMARK(ezerAtHisBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
