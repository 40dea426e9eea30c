// A logic frame of the first city at its busiest, and the HUD's share of it.
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/score.h"
#include "game/battle/vorl/skills.h"
#include "tests/support/smallbattle.h"

#include <benchmark/benchmark.h>

namespace {

using battle::battle;

void rampage(benchmark::State& timing) {
    constexpr int liveObjects = 3000;
    tests::SmallBattle game{
        7, 0, 0,
        "set vorllevel[0] 40\nset vorlresolutionquality 2\nset vorlautoattackbool[0] 1\nset vorlautoattackbool2[0] 1"};
    game.play("move 900 400\ntrample 20");
    while (battle->score.vorlptsphase < 6) {
        battle->score.tambaipts(20000);
        game.run(0.6f);
    }
    while (World::liveObjects() < liveObjects)
        spawn(Template::named("fxfireash"), Camera::object().position(), Camera::object())
            .get<battle::missilescript>()
            .drift(0, 0, 999);
    for ([[maybe_unused]] auto frame : timing) tests::trample(game);
    timing.counters["objects"] = World::liveObjects();
}
BENCHMARK(rampage)->Iterations(3000)->Unit(benchmark::kMillisecond);

// More than any frame asks for: both gauges, the bar, the points, the buttons and a running coin.
void hudFrame(benchmark::State& timing) {
    tests::SmallBattle game;
    battle->coins.launch({});
    battle->coins.open(battle::Coins::doublePoints);
    game.play("until coinphase == 3 5");
    for ([[maybe_unused]] auto frame : timing) {
        battle->coins.coinselama = 5;
        battle->coins.step();
        battle->skills.tambahivorlrage(0);
        battle->hud.updatefluidhp();
        battle->score.updateptsbar();
        battle->score.updatevorlptstext(1234);
    }
}
BENCHMARK(hudFrame)->Unit(benchmark::kMillisecond);

}  // namespace
