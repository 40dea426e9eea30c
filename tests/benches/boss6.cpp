#include <benchmark/benchmark.h>

#include "game/battle/units/crowd.h"
#include "tests/support/kingfight.h"

using battle::Boss6;

// The king at a quarter of his health: all his weather, a full wave, and one row of pillars after another.
static void Boss6Frame(benchmark::State& timing) {
    tests::KingFight player;
    tests::strike(player.boss(), 3 * player.boss().hptemp);
    player.order(Boss6::summonWave);
    player.until([&] { return player.boss().invulnerable; }, 5);
    player.order(Boss6::pillarsFromBothSides);
    for (auto _ : timing) {
        if (player.boss().boss1beha == "waitulu") player.order(Boss6::pillarsFromBothSides);
        player.step();
    }
    timing.counters["objects"] = World::liveObjects();
    timing.counters["people"] = battle::battle->crowd.humanlist.size();
}
BENCHMARK(Boss6Frame)->Iterations(3000)->Unit(benchmark::kMillisecond);

// The last of the street, with its angels.
static void CloudNineFrame(benchmark::State& timing) {
    tests::SmallBattle player(7, state::Stage::cloudNine, 0, "set citycheckpointselected 1");
    player.play("set vorlhptemp 900000");
    while (player.holds("vorlpositionland < 46")) tests::trample(player);
    for (auto _ : timing) tests::trample(player);
    timing.counters["objects"] = World::liveObjects();
    timing.counters["people"] = battle::battle->crowd.humanlist.size();
}
BENCHMARK(CloudNineFrame)->Iterations(1500)->Unit(benchmark::kMillisecond);
