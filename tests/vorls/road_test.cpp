// From a new save to the first boss's defeat, by real input. Zividodur's road is in tests/evening.
#include "tests/support/simpleplayer.h"
#include "tests/vorls/everyvorl.h"

#include <gtest/gtest.h>

#include <iostream>

namespace tests {
namespace {

class Road : public testing::TestWithParam<std::tuple<int, int>> {};

TEST_P(Road, ANewPlayerFinishesTheTutorialAndBeatsTheFirstBoss) {
    constexpr int mostBattles = 15;
    const auto [vorl, seed] = GetParam();
    const std::string own = "[" + numText(vorl) + "]";
    Player player(seed);
    SimplePlayer hands(player);
    player.open("main menu");
    hands.choose(vorl);
    ASSERT_TRUE(hands.playUntil("vorldonetutorial" + own + " == 1", 600)) << "it is stuck in the tutorial";
    ASSERT_TRUE(hands.playUntil([&] { return !player.holds("cityselected == 6"); }, 120));

    for (int battles = 1; !player.holds("vorlcityreached" + own + " == 1"); ++battles) {
        ASSERT_LE(battles, mostBattles);
        ASSERT_TRUE(hands.playUntil("scene ingame", 120));
        const long began = World::frame();
        const double level = player.value("vorllevel" + own);
        double land = 0;
        const auto over = [&] {
            if (!player.holds("scene ingame")) return true;
            land = player.value("vorlpositionland");
            return false;
        };
        ASSERT_TRUE(hands.playUntil(over, 1800)) << "battle " << battles << " is stuck at land " << land;
        ASSERT_EQ(Scenes::current(), "result");
        std::cout << "battle " << battles << ": level " << level << ", land " << land << " after "
                  << (World::frame() - began) / 100 << " s\n";
    }
}

INSTANTIATE_TEST_SUITE_P(EveryVorl, Road, testing::Combine(testing::ValuesIn(everyVorl(1)), testing::ValuesIn(seeds())),
                         vorlAndNumber);

}  // namespace
}  // namespace tests
