// Ano in her frenzy, with five warriors, eleven wasps, ladybugs and diamond.
// The mean logic frame is to stay under 0.5 ms.
#include "game/battle/vorl/ano/ano.h"

#include "game/battle/units/crowd.h"
#include "game/battle/vorl/moves.h"
#include "tests/benches/busyvorl.h"

namespace {

using battle::Ano;
using battle::battle;

void anoAtHerBusiest(benchmark::State& timing) {
    tests::BusyVorl game{battle::Vorl::ano, 16};
    Ano::govasheerafrenzy();
    int frame = 0;
    for ([[maybe_unused]] auto pass : timing) {
        battle->skills.vorlrage = battle->skills.vorlragetemp;
        Ano::spawnwaspfromhuman(battle->mcvorl->position() + Vec3{3, 1});
        if (frame % 1000 == 0) Ano::goskillemerald();
        if (frame++ % 500 == 0) battle::Moves::current().skills[Ano::diamondSlot].use();
        tests::trample(game);
    }
    timing.counters["warriors"] = battle->crowd.summonlist.size();
    timing.counters["wasps"] = battle->crowd.mcwasplist.size();
    game.count(timing);
}
BENCHMARK(anoAtHerBusiest)->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
