#include "tests/support/duel.h"

#include <benchmark/benchmark.h>

namespace {

using battle::battle;

void measure(benchmark::State& timing, tests::Player& player) {
    player.afterFrame = [] { battle->health.vorlhp = battle->health.vorlhptemp; };
    for (auto _ : timing) player.step();
    timing.counters["objects"] = World::liveObjects();
    timing.counters["people"] = battle->crowd.humanlist.size();
}

// The beast's eight carriers, under its big lightning.
void Boss4Frame(benchmark::State& timing) {
    tests::BeastFight player;
    player.boss().hp = 1000;
    player.beast().begin(battle::Boss4::summon);
    player.reaches("unpreplighting");
    player.beast().begin(battle::Boss4::bigLightning);
    measure(timing, player);
}

// The ship's summon of 25, and whatever it does next while they shoot.
void Boss5Frame(benchmark::State& timing) {
    tests::ShipFight player;
    player.boss().hp = 1000;
    player.ship().begin(battle::Boss5::summon);
    player.reaches("waitbeforego");
    measure(timing, player);
}

}  // namespace

BENCHMARK(Boss4Frame)->Iterations(600)->Unit(benchmark::kMillisecond);
BENCHMARK(Boss5Frame)->Iterations(1500)->Unit(benchmark::kMillisecond);
