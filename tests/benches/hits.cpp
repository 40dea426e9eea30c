#include <benchmark/benchmark.h>

#include "game/battle/loop/health.h"
#include "game/battle/shots/enemyfire.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/targets.h"
#include "tests/battle/gridwalk.h"
#include "tests/battle/shootingrange.h"

namespace {

using tests::ShootingRange;

template <class Search>
void timeZaps(benchmark::State& timer, Search search) {
    ShootingRange range;
    for (int i = 0; i < 12; ++i) range.building("small", i - 3.f);
    for (auto _ : timer) {
        const Vec3 centre = range.ahead(0) + Vec3{Random::real(-2, 9), Random::real(0, 4)};
        benchmark::DoNotOptimize(search(centre, Random::real(1, 3)));
    }
}

// The first is to be at least 20 times as fast as the second.
void zap(benchmark::State& timer) {
    timeZaps(timer, [](Vec3 centre, float reach) { return battle::battle->targets.mintatargetzap(centre, reach); });
}
void zapByGridWalk(benchmark::State& timer) { timeZaps(timer, tests::zapByGridWalk); }
BENCHMARK(zap);
BENCHMARK(zapByGridWalk);

void fireEveryEnemyShot(Object& shooter) {
    battle::EnemyFire& fire = battle::battle->enemyfire;
    Object& muzzle = *shooter.part("mc1");
    const Vec3 at = muzzle.position();
    for (const char* shooters : {"soldier", "building"})
        for (const Data row : Content::table("bullets")[shooters])
            fire.shootbullet(muzzle, 1, row["kinds"][0].whole(), shooters, shooter);
    fire.createtntmissile();
    fire.createramcollider(at, 1);
    fire.createwingsaurspikeattack(at);
    fire.shootangelmeteor(shooter);
    for (const int biter : {31, 32, 35}) fire.plantchomperbite(at, 1, biter);
    fire.popplantbomb(at, 1, 1);
    fire.towersummonshootbomb(at, 1);
    fire.launchknightbanzai(at);
}

// Each in a random direction, once straight and once on an arc.
void fireEveryAttackKind() {
    for (const auto& [kind, row] : Content::table("attacks")["kinds"].entries())
        for (const bool lobbed : {false, true}) {
            battle::hitcolliderscript& attack = ShootingRange::attack(kind);
            attack.spdx = Random::real(0.03f, 0.1f) * (Random::half() ? 1 : -1);
            attack.spdy = Random::real(-0.1f, 0.1f);
            attack.selama = 3;
            attack.dotoroad = Random::between(1, 3);
            attack.tipemovement = lobbed;
            attack.gravity = 0.02f;
            attack.own<battle::Doomterra::Seed>().seedtipe = 2;
            if (lobbed) attack.gofireground(1, kind);
            else attack.gocasualmissile(1, kind);
        }
}

// Ten minutes of it may leave at most 50 more objects than the first minute did.
void nothingPilesUp(benchmark::State& timer) {
    ShootingRange range;
    Object& shooter = range.building("small", 6).object;
    for (const char* part : {"mc1", "mc2"}) Object::create(part, range.ahead(5, 1.5f)).setParent(shooter);
    shooter.hide();
    battle::battle->health.vorlraininvulnerable = true;
    List<int> liveObjects;
    for (auto _ : timer) {
        for (int volley = 0; volley < 10; ++volley) {
            fireEveryEnemyShot(shooter);
            fireEveryAttackKind();
            range.run(5);
        }
        range.run(10);
        liveObjects.add(World::liveObjects());
    }
    const int growth = liveObjects.back() - liveObjects[0];
    timer.counters["growth"] = growth;
    timer.counters["faults"] = World::faults();
    if (growth > 50) timer.SkipWithError("objects pile up");
}
BENCHMARK(nothingPilesUp)->Iterations(10)->Unit(benchmark::kMillisecond);

}  // namespace
