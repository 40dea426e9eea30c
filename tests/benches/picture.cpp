#include <benchmark/benchmark.h>

#include "engine/drawing/painter.h"
#include "tests/support/smallbattle.h"

// The street in the middle of a collapse, drawn without a graphics card.
static void BusyStreetPicture(benchmark::State& timing) {
    tests::SmallBattle player;
    player.play("trample 60");
    for (int most = World::liveObjects() + 60; World::liveObjects() < most && World::frame() < 12000;)
        tests::trample(player);
    Drawing drawing;
    Image canvas;
    const int height = static_cast<int>(timing.range(0));
    drawWorld(drawing, height * 16 / 9, height);  // reads the pages
    for (auto _ : timing) {
        drawWorld(drawing, height * 16 / 9, height);
        paintInSoftware(drawing, canvas);
    }
    timing.counters["patches"] = static_cast<double>(drawing.patches.size());
}
BENCHMARK(BusyStreetPicture)
    ->Arg(720)
    ->Arg(1080)
    ->MeasureProcessCPUTime()
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);
