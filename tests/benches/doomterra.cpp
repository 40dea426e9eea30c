// Doomterra with five elves, its volcano, a fissure every other second and seeds that burst.
// The mean logic frame is to stay under 0.5 ms.
#include "game/battle/vorl/doomterra/doomterra.h"

#include "game/battle/vorl/attacks.h"
#include "tests/benches/busyvorl.h"

namespace {

using battle::battle;

void doomterraAtItsBusiest(benchmark::State& timing) {
    tests::BusyVorl game{battle::Vorl::doomterra, 5};
    auto& tree = battle::room<battle::Doomterra>();
    int frame = 0;
    for ([[maybe_unused]] auto pass : timing) {
        if (tree.mountainduration <= 0) tree.goskillerruption();
        if (frame % 200 == 0) tree.goskillfissure();
        if (frame++ % 25 == 0) {
            battle->attacks.vorlgomeleeattack();
            tree.spawnseed(battle->mcvorl->position() + Vec3{1.5f, 0.4f}, true);
        }
        tests::trample(game);
    }
    game.count(timing);
}
BENCHMARK(doomterraAtItsBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
