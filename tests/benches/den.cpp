// Azurath's full den with 50 piles and five meats, while the baby is petted.
// It is to open within 0.5 s, and its mean logic frame is to stay under 0.5 ms.
#include "tests/support/player.h"

#include <benchmark/benchmark.h>

namespace {

void crowdTheDen(tests::Player& player) {
    player.play(
        "scene \"main menu\"\nset vorlused 1\nmaxout 1\n"
        "set vorlpoopamount[1] 50\nset vorlmeatplaced[1] 5\nset vorlhungrylevel[1] 200");
}

void OpenDen(benchmark::State& timing) {
    tests::Player player;
    crowdTheDen(player);
    for ([[maybe_unused]] auto pass : timing) {
        player.open("upgrade");
        player.step();
    }
}

void PetInAFullDen(benchmark::State& timing) {
    tests::Player player;
    crowdTheDen(player);
    player.play("scene upgrade\nrun 5");
    const Vec3 belly = Object::find("btnvorlhappy")->position();
    int frame = 0;
    for ([[maybe_unused]] auto pass : timing) {
        Input::reportPointer(Camera::toScreen(belly + Vec3{++frame % 2 * 0.2f, 0}));
        Input::reportKey("Mouse0", frame % 250 > 10);
        player.step();
    }
    timing.counters["hearts"] = Object::findAll("fxheart(copy)").size();
    timing.counters["objects"] = World::liveObjects();
    timing.counters["faults"] = World::faults();
}

BENCHMARK(OpenDen)->Unit(benchmark::kMillisecond);
BENCHMARK(PetInAFullDen)->Iterations(3100)->Unit(benchmark::kMillisecond);

}  // namespace
