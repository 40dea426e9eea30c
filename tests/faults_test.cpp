// A test that has a Player fails when a fault was counted, unless it sets `expectsFaults`.
#include "tests/support/player.h"

#include <gtest/gtest-spi.h>

namespace tests {
namespace {

const bool watching = (
    Player::onFaults = [](const std::string& complaint) { ADD_FAILURE() << complaint; }, true);

void playWithAFault(bool expected) {
    Player player;
    player.expectsFaults = expected;
    player.begin();
    Object::find("MADER")->allComponents()[0]->after(0.01f, [] { Obj()->show(); });
    player.step(2);
    player.restart();
}

TEST(Faults, FailATestThatDoesNotExpectThemAlsoAfterARestart) {
    EXPECT_NONFATAL_FAILURE(playWithAFault(false), "1 faults");
    playWithAFault(true);
}

}  // namespace
}  // namespace tests
