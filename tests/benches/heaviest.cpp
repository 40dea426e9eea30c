// The heaviest ten seconds that endless runs meet, fought by the simple player. Their mean logic frame is to stay under
// 0.25 ms, and the slowest thousandth of the whole run under 2 ms.
#include "game/battle/loop/health.h"
#include "game/state/stage.h"
#include "tests/armaments/outfit.h"
#include "tests/support/simpleplayer.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <numeric>

namespace {

using battle::battle;
using battle::Vorl;
using state::Stage;

constexpr float runSeconds = 330;
constexpr size_t tenSeconds = 1000;
constexpr int passes = 3;

double threadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// The time of each frame, while the vorl is kept alive.
std::vector<double> fight(int city, int vorl, const std::string& prepare) {
    tests::SmallBattle game(7, city, vorl, "set endlessmode 1\n" + prepare);
    std::vector<double> frames;
    double last = threadMilliseconds();
    game.afterFrame = [&] {
        const double now = threadMilliseconds();
        frames.push_back(now - std::exchange(last, now));
    };
    const auto ended = [] {
        if (battle) battle->health.vorlhp = battle->health.vorlhptemp;
        return !battle;
    };
    if (tests::SimplePlayer(game).playUntil(ended, runSeconds)) frames.clear();
    return frames;
}

double heaviestMean(const std::vector<double>& frames) {
    double sum = std::reduce(frames.begin(), frames.begin() + tenSeconds), heaviest = sum;
    for (size_t i = tenSeconds; i < frames.size(); ++i)
        heaviest = std::max(heaviest, sum += frames[i] - frames[i - tenSeconds]);
    return heaviest / tenSeconds;
}

// The same seed gives the same fight, so a frame that is slow only once was held up by the machine.
void measure(benchmark::State& timing, const std::string& prepare) {
    const int city = static_cast<int>(timing.range(0)), vorl = static_cast<int>(timing.range(1));
    std::vector<double> frames;
    for ([[maybe_unused]] auto pass : timing) {
        const std::vector<double> once = fight(city, vorl, prepare);
        if (once.empty()) return timing.SkipWithError("the battle ended too soon");
        if (frames.empty()) frames = once;
        std::ranges::transform(frames, once, frames.begin(), [](double a, double b) { return std::min(a, b); });
    }
    timing.counters["mean_ms"] = heaviestMean(frames);
    std::ranges::sort(frames);
    timing.counters["p999_ms"] = frames[frames.size() * 999 / 1000];
}

// The campaigns are at their heaviest late in the endless run that follows the ending, in Azurath's rain and ice.
void heaviestOfTheCampaigns(benchmark::State& timing) {
    measure(timing, "maxout " + numText(Vorl::azurath) + "\nset vorllevel[" + numText(Vorl::azurath) + "] 45");
}
BENCHMARK(heaviestOfTheCampaigns)
    ->Args({Stage::fossilFalls, Vorl::azurath})
    ->ArgNames({"city", "vorl"})
    ->Iterations(passes)
    ->Unit(benchmark::kMillisecond);

void heaviestOfAFullyArmedVorl(benchmark::State& timing) {
    measure(timing, tests::fullyArmed(static_cast<int>(timing.range(1)), battle::Armament::treasureBox));
}
BENCHMARK(heaviestOfAFullyArmedVorl)
    ->ArgsProduct({{Stage::fossilFalls, Stage::neonHarbor}, {Vorl::azurath, Vorl::vetteris}})
    ->ArgNames({"city", "vorl"})
    ->Iterations(passes)
    ->Unit(benchmark::kMillisecond);

}  // namespace
