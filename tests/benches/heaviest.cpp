// The heaviest half minutes of the game, fought by the simple player and timed in the thread's processor time.
// The mean logic frame is to stay under 0.25 ms, and the slowest thousandth under 2 ms.
#include "game/battle/loop/health.h"
#include "game/state/stage.h"
#include "tests/armaments/outfit.h"
#include "tests/support/simpleplayer.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <numeric>

namespace {

using battle::battle;
using state::Stage;

constexpr float timedSeconds = 30;
constexpr int nebular = 5, ano = 7;

double threadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

void measure(benchmark::State& timing, tests::Player& game, float fromSecond) {
    tests::SimplePlayer hands(game);
    const auto fight = [&](float seconds) {
        hands.playUntil(
            [] {
                if (battle) battle->health.vorlhp = battle->health.vorlhptemp;
                return !battle;
            },
            seconds);
    };
    fight(fromSecond);

    std::vector<double> frames;
    double last = threadMilliseconds();
    game.afterFrame = [&] {
        const double now = threadMilliseconds();
        frames.push_back(now - std::exchange(last, now));
    };
    for ([[maybe_unused]] auto pass : timing) fight(timedSeconds);
    game.afterFrame = {};
    if (!battle) return timing.SkipWithError("the battle ended too soon");

    std::ranges::sort(frames);
    timing.counters["mean_ms"] = std::reduce(frames.begin(), frames.end()) / frames.size();
    timing.counters["p999_ms"] = frames[frames.size() * 999 / 1000];
    timing.counters["faults"] = World::faults();
}

// The campaigns are at their heaviest late in the endless run that follows the ending.
void heaviestOfTheCampaigns(benchmark::State& timing) {
    tests::SmallBattle game{7, Stage::fossilFalls, nebular, "set endlessmode 1\nmaxout 5\nset vorllevel[5] 39"};
    game.play("set endlesslevel 20");
    measure(timing, game, 190);  // the first block was drawn at level 0
}
BENCHMARK(heaviestOfTheCampaigns)->Iterations(1)->Unit(benchmark::kMillisecond);

void heaviestOfAFullyArmedVorl(benchmark::State& timing) {
    const bool endless = timing.range(1);
    tests::SmallBattle game{7, static_cast<int>(timing.range(0)), ano,
                            tests::fullyArmed(ano, battle::Armament::ballista) + (endless ? "set endlessmode 1" : "")};
    measure(timing, game, endless ? 190 : 10);
}
BENCHMARK(heaviestOfAFullyArmedVorl)
    ->ArgsProduct({{Stage::fossilFalls, Stage::neonHarbor}, {false, true}})
    ->ArgNames({"city", "endless"})
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

}  // namespace
