#include <benchmark/benchmark.h>

#include "game/battle/loop/health.h"
#include "game/battle/units/crowd.h"
#include "tests/support/archmagefight.h"

// The archmage's largest army, and ten wizards who feed his beam.
static void Boss3Frame(benchmark::State& timing) {
    using battle::battle;
    tests::ArchmageFight player;
    player.afterFrame = [x = battle->mcvorl->x()] {
        battle->mcvorl->setX(x);
        battle->health.vorlhp = battle->health.vorlhptemp;
    };
    battle->fight.boss().hp = 1000;
    player.order(player.army);
    player.reaches("boss3doneskillwait");
    player.order(player.blueCircle);
    player.run(4);
    for (auto _ : timing) player.step();
    timing.counters["objects"] = World::liveObjects();
    timing.counters["people"] = battle->crowd.humanlist.size();
}
BENCHMARK(Boss3Frame)->Iterations(3000)->Unit(benchmark::kMillisecond);
