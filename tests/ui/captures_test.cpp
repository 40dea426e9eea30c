// The capture scenes and the stars. stories/captures.story plays each capture with its keys.
#include "engine/storage/files.h"
#include "game/state/belongings.h"
#include "game/state/splashscript.h"
#include "tests/support/player.h"
#include "tests/support/scratch.h"

#include <gtest/gtest.h>

#include <set>

namespace tests {
namespace {

std::map<fs::path, fs::file_time_type> savedFiles() {
    std::map<fs::path, fs::file_time_type> files;
    for (const auto& entry : fs::recursive_directory_iterator(Files::folder()))
        files[entry.path()] = entry.last_write_time();
    return files;
}

int mostObjectsDuring(Player& player, int seconds) {
    int most = 0;
    for (int frame = 0; frame < framesOf(seconds); ++frame) {
        player.step();
        most = std::max(most, World::liveObjects());
    }
    return most;
}

int toppledPillars() {
    int toppled = 0;
    for (const Obj& pillar : Object::find("mcmader")->children())
        toppled += pillar->nameHas("mcpillar") && pillar->body().resting() &&
                   std::abs(pillar->part("drum3")->y() - pillar->y()) < 0.7f;
    return toppled;
}

TEST(Captures, EachStompTopplesItsPillarsAndThrowsThePebblesHigher) {
    Player player;
    player.play("capture rise\nkey KeypadEnter");
    float lastThrow = 0;
    int stomp = 0;
    for (const int toppled : {0, 1, 2, 5, 9}) {
        player.play("until stompindex = " + numText(++stomp) + " 6");
        const float thrown = Object::find("mcpebble1")->body().velocity.y;
        EXPECT_GT(thrown, lastThrow);
        lastThrow = thrown;
        player.play("key KeypadEnter\nrun 0.9");  // a second Enter starts nothing anew
        EXPECT_EQ(toppledPillars(), toppled) << "stomp " << stomp;
    }
}

TEST(Captures, RunInAWindowWithoutCursorStayLevelAndNeverSave) {
    const std::pair<std::string, std::string> captures[]{
        {"rise", "key KeypadEnter"}, {"choose", "key Keypad0"},   {"halloween", ""},        {"mutation", ""},
        {"mutation", "key Keypad0"}, {"primeval", "key Keypad0"}, {"title", "key Keypad0"}, {"skin", ""}};
    for (const auto& [name, keys] : captures) {
        SCOPED_TRACE(name + " " + keys);
        Player player;
        player.play("display 1920 1080\nsave");
        const auto before = savedFiles();
        player.play("capture " + name + "\n" + keys + "\nrun 6");
        EXPECT_FALSE(Screen::fullScreen());
        EXPECT_FALSE(Application::systemPointerShown() || state::splashscript::belongings.mccursortemp->active());

        const int early = mostObjectsDuring(player, 4);
        player.run(46);
        EXPECT_LE(mostObjectsDuring(player, 4), early * 1.15);
        World::quit();
        EXPECT_EQ(savedFiles(), before);
    }
}

TEST(Captures, ALaterTitleCardEndsAllEarlierBursts) {
    Player player;
    player.play("capture title\nkey Keypad0\nrun 6");
    const int oneBurst = mostObjectsDuring(player, 1);
    player.play("key Keypad0\nrun 6");
    EXPECT_GT(World::liveObjects(), oneBurst * 1.5);
    player.play("key Keypad1\nrun 6");
    EXPECT_LT(World::liveObjects(), oneBurst * 1.2);
}

TEST(Captures, AnUnknownNameListsTheSevenAndFails) {
    const Outcome outcome = Scratch().run("vorl", {"--capture", "sunset"});
    EXPECT_NE(outcome.status, 0);
    EXPECT_NE(outcome.output.find("rise choose halloween mutation primeval title skin"), std::string::npos);
}

TEST(Stars, TakeAllTheirLooksAtTheirOwnPace) {
    struct Sky {
        const char *way, *holder;
        size_t looks;
        float firstChange, shortestRest;  // the selection's two chains may strike together
    };
    for (const Sky sky : {Sky{"scene upgrade\nrun 0.1", "stars", 2, 0, 0.5f},
                          Sky{"scene \"vorl selection\"\nrun 2\nclick btnnextact\nrun 0.1", "mcbg2", 4, 9.8f, 0}}) {
        Player player;
        player.play(sky.way);
        const List<Obj> stars = Object::find(sky.holder)->children();
        std::set<int> looks;
        std::map<int, std::pair<int, int>> last;  // look, and the frame in which it came
        int changes = 0;
        for (int frame = 0; frame < framesOf(25); ++frame, player.step())
            for (int i = 0; i < stars.size(); ++i) {
                const int look = stars[i]->state();
                looks.insert(look);
                auto& [shown, since] = last.try_emplace(i, look, -framesOf(sky.shortestRest)).first->second;
                if (look == shown) continue;
                EXPECT_GE(frame - since, framesOf(sky.shortestRest));
                EXPECT_GE(frame * frameSeconds, sky.firstChange);
                shown = look;
                since = frame;
                ++changes;
            }
        EXPECT_EQ(looks.size(), sky.looks) << sky.holder;
        EXPECT_GE(changes, stars.size() / 2) << sky.holder;
    }
}

}  // namespace
}  // namespace tests
