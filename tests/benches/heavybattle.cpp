#include <benchmark/benchmark.h>

#include <chrono>

#include "game/battle/effects/effects.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/shots/enemyfire.h"
#include "game/battle/units/crowd.h"
#include "tests/support/yard.h"

namespace {

using battle::battle;
using battle::View;

int shotsInFlight() {
    return std::ranges::count_if(World::roots(), [](Object* object) { return object->find<battle::bulletscript>(); });
}

Vec3 somewhereAhead() {
    return {Random::real(View::centre(), View::right() - 0.5f), Random::real(View::ground() + 1, View::top() - 1)};
}

// 3,000 live objects, among them 60 units, 40 armed machines and 200 shots. A logic frame is to take
// under 1 ms at the median and under 4 ms at the 99th percentile.
void heavyBattleFrame(benchmark::State& timer) {
    constexpr int tower = 4, drone = 11, rocketLorry = 7;
    tests::Yard yard;
    Object& host = yard.building(tower, 7).object;
    for (int i = 0; i < 60; ++i) battle->crowd.createhumanonthis(host, "soldier", 0, 0, true, "", "street", 0);
    for (int i = 0; i < 39; ++i) yard.machine(i % 3 ? drone : rocketLorry, 4 + 0.1f * i);
    Object& muzzle = Object::create("muzzle");

    std::vector<double> milliseconds;
    for (auto _ : timer) {
        for (int shots = shotsInFlight(); shots < 200; ++shots) {
            muzzle.setPosition(somewhereAhead());
            battle->enemyfire.shootbullet(muzzle, 1, 0, "soldier", muzzle);
        }
        // The pools' sleeping copies are live objects too, so the smoke is a fixed load on top of them.
        for (int puff = 0; puff < 6 || World::liveObjects() < 3000; ++puff)
            battle->effects.createdusthere(somewhereAhead());

        const auto start = std::chrono::steady_clock::now();
        yard.step();
        const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
        timer.SetIterationTime(took.count());
        milliseconds.push_back(1000 * took.count());
    }
    std::ranges::sort(milliseconds);
    timer.counters["median_ms"] = milliseconds[milliseconds.size() / 2];
    timer.counters["p99_ms"] = milliseconds[milliseconds.size() * 99 / 100];
    timer.counters["objects"] = World::liveObjects();
    timer.counters["units"] = battle->crowd.humanlist.size();
}
BENCHMARK(heavyBattleFrame)->UseManualTime()->Iterations(3000)->Unit(benchmark::kMillisecond);

}  // namespace
