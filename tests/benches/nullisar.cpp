// A logic frame of Nullisar with 25 and more of her young under Maternal Instinct.
#include "game/battle/vorl/nullisar/nullisar.h"

#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "tests/benches/busyvorl.h"

namespace {

using battle::battle;
using battle::Nullisar;

void nullisar(benchmark::State& timing) {
    tests::BusyVorl game{battle::Vorl::nullisar, 20};
    timing.counters["before"] = World::liveObjects();
    Nullisar& vorl = battle::room<Nullisar>();
    for (int i = 0; i < 7; ++i) vorl.spawnparac();
    game.cast(Nullisar::paracoxodonSlot);
    for (int i = 0; i < 8; ++i) vorl.spawnparac();
    for (int i = 0; i < 4; ++i) game.cast(Nullisar::acidSlot);
    int mostObjects = 0;
    for ([[maybe_unused]] auto frame : timing) {
        if (vorl.paracskillduration <= 0) game.cast(Nullisar::instinctSlot);
        tests::trample(game);
        mostObjects = std::max<int>(mostObjects, World::liveObjects());
    }
    timing.counters["allies"] = battle->crowd.summonlist.size();
    timing.counters["objects"] = mostObjects;

    while (!battle->crowd.summonlist.empty()) {
        auto& young = battle->crowd.summonlist[0]->get<battle::humanscript>();
        young.invulnerable = false;
        young.kurangihpsummon(-99999);
    }
    game.play("trample 10");
    timing.counters["after"] = World::liveObjects();
}
BENCHMARK(nullisar)->Iterations(2000)->Unit(benchmark::kMillisecond);

}  // namespace
