// A logic frame of Nullisar with 25 and more of her young under Maternal Instinct.
#include "game/battle/vorl/nullisar/nullisar.h"

#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace {

using battle::battle;
using battle::Nullisar;

void cast(int slot) {
    battle->skills.vorlrage = battle->skills.vorlragetemp;
    battle->skills.btnskilllist[slot]->get<battle::skillscript>().cd = 0;
    battle->skills.preuseskill(slot);
}

void nullisar(benchmark::State& timing) {
    tests::SmallBattle game{7, 0, 4, "maxout 4\nset vorlresolutionquality 2"};
    game.play("trample 20");
    timing.counters["before"] = World::liveObjects();
    Nullisar& vorl = battle::room<Nullisar>();
    for (int i = 0; i < 7; ++i) vorl.spawnparac();
    cast(Nullisar::paracoxodonSlot);
    for (int i = 0; i < 8; ++i) vorl.spawnparac();
    for (int i = 0; i < 4; ++i) cast(Nullisar::acidSlot);
    int mostObjects = 0;
    for ([[maybe_unused]] auto frame : timing) {
        if (vorl.paracskillduration <= 0) cast(Nullisar::instinctSlot);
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
