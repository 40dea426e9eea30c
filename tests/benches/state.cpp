#include <benchmark/benchmark.h>
#include <stdlib.h>

#include "engine/storage/files.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "tests/support/player.h"

namespace {

using state::splashscript;

// From an empty world to the cursor, with a save to load. To stay under 100 ms.
void startUp(benchmark::State& timer) {
    tests::Player player;
    player.play("run 0.01\nsave");
    for (auto _ : timer) {
        player.restart();
        player.step();
    }
}
BENCHMARK(startUp)->Unit(benchmark::kMillisecond);

// To stay under 10 ms.
void languageChange(benchmark::State& timer) {
    tests::Player player;
    player.play("run 0.01");
    int& language = splashscript::settings.vorllanguageselected;
    for (auto _ : timer) {
        language = (language + 1) % state::Texts::languages();
        splashscript::readtextasset();
    }
}
BENCHMARK(languageChange)->Unit(benchmark::kMillisecond);

// Into a folder in memory, where flushing costs nothing. To stay under 2 ms.
void savegame(benchmark::State& timer) {
    tests::Player player;
    player.play("run 0.01");
    std::string folder = "/dev/shm/vorl-bench-XXXXXX";
    if (!mkdtemp(folder.data())) return timer.SkipWithError("no folder in memory");
    Files::setFolder(folder);
    for (auto _ : timer) splashscript::savegame();
    std::filesystem::remove_all(folder);
}
BENCHMARK(savegame)->Unit(benchmark::kMillisecond);

}  // namespace
