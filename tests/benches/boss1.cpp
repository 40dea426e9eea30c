#include <benchmark/benchmark.h>

#include "game/battle/bosses/boss1/boss1attacks.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/bosssteps.h"
#include "game/battle/loop/health.h"
#include "game/battle/units/waves.h"
#include "tests/support/bossfight.h"

// Sixteen soldiers, a volley of six missiles every three seconds, and death pops all the while.
static void Boss1Frame(benchmark::State& timing) {
    using battle::battle;
    tests::BossArrival player;
    player.click("btnskipstory");
    battle->bosssteps.bossdeadpoptime = 0;
    for (int i = 0; i < 16; ++i) battle->waves.spawnsoldierforboss1(0);
    for (auto _ : timing) {
        if (World::frame() % 300 == 0)
            for (int i = 0; i < 6; ++i)
                battle::room<battle::Boss1Attacks>().boss1launchmissile(*battle->fight.mcboss, i);
        battle->health.vorlhp = battle->health.vorlhptemp;
        player.step();
    }
    timing.counters["objects"] = World::liveObjects();
}
BENCHMARK(Boss1Frame)->Iterations(3000)->Unit(benchmark::kMillisecond);
