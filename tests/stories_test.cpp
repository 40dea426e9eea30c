// Each file of tests/stories is a case of its own.
#include "tests/support/player.h"
#include "tests/support/scratch.h"

#include <gtest/gtest.h>

namespace tests {
namespace {

const fs::path storyFolder = VORL_SOURCE_DIR "/tests/stories";

class Story : public testing::TestWithParam<std::string> {};

TEST_P(Story, Holds) {
    const Scratch shots;
    Player player;
    player.shotFolder = shots.folder;
    try {
        player.play(Scratch::read(storyFolder / (GetParam() + ".story")), "tests/stories/" + GetParam() + ".story");
    } catch (const LineFailed& failure) {
        FAIL() << failure.what();
    }
}

INSTANTIATE_TEST_SUITE_P(Stories, Story, testing::ValuesIn(namesIn(storyFolder, ".story")),
                         [](const auto& story) { return caseName(story.param); });

}  // namespace
}  // namespace tests
