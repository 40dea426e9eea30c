#include <gtest/gtest.h>

#include <iostream>

#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

class Fairness : public testing::TestWithParam<int> {};

TEST_P(Fairness, ASimplePlayerMeetsTheBossInFiveBattlesAndBeatsItInTen) {
    Player player(GetParam());
    player.play("set vorldonetutorial[0] 1\nscene \"main menu\"\nscene upgrade");
    SimplePlayer hands(player);
    bool met = false;
    for (int battles = 1; !player.holds("vorlcityreached[0] == 1"); ++battles) {
        ASSERT_LE(battles, met ? 10 : 5);
        ASSERT_TRUE(hands.playUntil("scene ingame", 120));
        const long began = World::frame();
        const double level = player.value("vorllevel[0]");
        double land = 0;
        const auto over = [&] {
            if (!player.holds("scene ingame")) return true;
            met = met || player.holds("onbossfight == 1");
            land = player.value("vorlpositionland");
            return false;
        };
        ASSERT_TRUE(hands.playUntil(over, 1800)) << "battle " << battles << " is stuck at land " << land;
        std::cout << "battle " << battles << ": level " << level << ", land " << land << " after "
                  << (World::frame() - began) / 100 << " s\n";
    }
    EXPECT_EQ(World::faults(), 0);
}

INSTANTIATE_TEST_SUITE_P(Seeds, Fairness, testing::Range(1, 6));

}  // namespace
}  // namespace tests
