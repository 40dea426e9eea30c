#include "engine/application/window.h"
#include "tests/support/scratch.h"
#include "tests/support/stage.h"

#include <gtest/gtest.h>

#include <csignal>

namespace tests {
namespace {

TEST(Numbers, AreWrittenWithUpToSevenDigits) {
    for (const auto& [number, text] :
         {std::pair{1.0, "1"}, {0.1f, "0.1"}, {-2.50, "-2.5"}, {1234567.0, "1234567"}, {1 / 3.0, "0.3333333"}})
        EXPECT_EQ(numText(number), text);
    EXPECT_EQ(ceilwhole(0.15f * 100.0), 15);
    EXPECT_EQ(ceilwhole(15.01), 16);
}

TEST(Numbers, RandomOnesReachExactlyTheirEnds) {
    const auto ends = [](int (*draw)(int, int), int first, int second) {
        List<int> drawn;
        for (int i = 0; i < 500; ++i) drawn.add(draw(first, second));
        return std::pair(std::ranges::min(drawn), std::ranges::max(drawn));
    };
    Random::seed(7);
    EXPECT_EQ(ends(Random::between, -2, 3), std::pair(-2, 3));
    EXPECT_EQ(ends(Random::range, -2, 3), std::pair(-2, 2));
    EXPECT_EQ(ends(Random::range, 3, -2), std::pair(-1, 3));
    EXPECT_EQ(ends(Random::range, 4, 4), std::pair(4, 4));
}

TEST(Addresses, OnlyWebAddressesAreOpened) {
    EXPECT_TRUE(Application::openAddress("https://example.org/a?b=c"));
    for (const char* other : {"file:///etc/passwd", "--help", "javascript:1", ""})
        EXPECT_FALSE(Application::openAddress(other)) << other;
}

TEST(Windows, CloseWithTheTerminal) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    std::signal(SIGHUP, SIG_DFL);  // `nohup` has the tests ignore it, and the window respects that
    Window window("Vorl");
    std::raise(SIGHUP);
    window.pollEvents();
    EXPECT_TRUE(Application::quitting());
}

const std::string battleStory = "seed 7\nbattle 0 0\nrun 5\npress 900 500\nrun 3\nrelease\nrun 7\n";

std::string checksumAfter(const std::string& story) {
    Player player;
    player.play(story);
    return std::to_string(World::checksum());
}

// `drive` is always the optimised program, while these tests usually are the sanitized one.
TEST(Replays, TheSameSeedEndsAlikeTwiceAndInBothBuilds) {
    const std::string first = checksumAfter(battleStory);
    EXPECT_NE(checksumAfter("seed 8" + battleStory.substr(6)), first);
    EXPECT_EQ(checksumAfter(battleStory), first);

    const Scratch scratch;
    scratch.write("a.story", battleStory + "print checksum\n");
    const Outcome other = scratch.run("drive", {scratch.folder / "a.story"});
    EXPECT_NE(other.output.find("checksum = " + first + "\n"), std::string::npos) << other.output;
}

TEST(Replays, TheMenuOpensItsOptionsAndThePicturesShowIt) {
    const Scratch shots;
    Player player;
    player.shotFolder = shots.folder;
    player.play(R"(
        expect scene "splash"
        until scene "main menu" 20
        run 3
        expect no object mcoptionsmenumobile
        shot menu.png
        click btnmainmenuoptions
        run 0.1
        expect object mcoptionsmenumobile
        shot options.png
        expect faults = 0)");
    const std::string menu = Scratch::read(shots.folder / "menu.png");
    const std::string options = Scratch::read(shots.folder / "options.png");
    constexpr size_t blankBytes = 20000;  // a picture of one colour packs into less
    EXPECT_GT(std::min(menu.size(), options.size()), blankBytes);
    EXPECT_TRUE(menu != options);
}

TEST(Replays, DriveStopsAtALineThatFailsAndNamesIt) {
    const Scratch scratch;
    scratch.write("a.story", "seed 7\nscene examples\nclick mcnothing\nprint faults\n");
    const Outcome outcome = scratch.run("drive", {scratch.folder / "a.story"});
    EXPECT_NE(outcome.status, 0);
    EXPECT_NE(outcome.output.find("a.story:3: click mcnothing"), std::string::npos) << outcome.output;
    EXPECT_EQ(outcome.output.find("faults ="), std::string::npos);
}

}  // namespace
}  // namespace tests
