// A logic frame of Azurath with seven golems in the rain, under its blizzard or with its jet.
#include "game/battle/vorl/azurath/azurath.h"
#include "game/battle/units/crowd.h"
#include "tests/benches/busyvorl.h"

namespace {

using battle::Azurath;
using battle::battle;

void azurath(benchmark::State& timing, int slot) {
    tests::BusyVorl game{battle::Vorl::azurath, 20, "set vorlskinchoosen[1] 5"};
    const Azurath& vorl = battle::room<Azurath>();
    while (!vorl.iceshardnow.empty()) game.cast(Azurath::golemSlot);
    int mostObjects = 0;
    for ([[maybe_unused]] auto frame : timing) {
        if (!vorl.iceshardnow.empty()) game.cast(Azurath::golemSlot);
        if (vorl.rainduration <= 0) game.cast(Azurath::rainSlot);
        if (vorl.hydropumpduration <= 0 && battle->skills.boletekenskill()) game.cast(slot);
        tests::trample(game);
        mostObjects = std::max<int>(mostObjects, World::liveObjects());
    }
    timing.counters["golems"] = battle->crowd.summonlist.size();
    timing.counters["objects"] = mostObjects;
}
BENCHMARK_CAPTURE(azurath, blizzard, Azurath::blizzardSlot)->Iterations(2000)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(azurath, jet, Azurath::jetSlot)->Iterations(2000)->Unit(benchmark::kMillisecond);

}  // namespace
