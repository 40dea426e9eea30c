#include "tests/benches/walk.h"

#include "engine/application/window.h"
#include "game/battle/loop/health.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"
#include "tests/armaments/outfit.h"
#include "tests/support/simpleplayer.h"
#include "tests/support/smallbattle.h"

#include <cstdio>
#include <ctime>
#include <fstream>
#include <optional>

namespace tests {
namespace {

using battle::battle;
using state::splashscript;

constexpr double mostMegabytes = 600, mostTitleMegabytes = 300, longestWaitMilliseconds = 16;
constexpr double driverMegabytes = 50;  // what a window's display driver takes, an emulated card's most of all
constexpr double firstPictureMilliseconds = 1000, sceneMilliseconds = 500;
constexpr int vorls = 9, skins = 11, width = 1920, height = 1080;
constexpr float fightSeconds = 12, longestStreetSeconds = 900, bossSeconds = 60;

double peakMegabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) * 1024 / 1e6;
    throw std::runtime_error("the system does not tell the peak of memory");
}

// Of all threads since the program began, so that a busy machine does not count.
double processorMilliseconds() { return 1000.0 * std::clock() / CLOCKS_PER_SEC; }

bool within(const std::string& what, double found, double limit, const char* unit) {
    std::printf("%-44s %6.1f %s of %.0f%s\n", what.c_str(), found, unit, limit, found < limit ? "" : "   TOO MUCH");
    return found < limit;
}

class Walk {
public:
    explicit Walk(bool inWindow) {
        if (inWindow) {
            window.emplace("Vorl").mayFillScreen = false;
        } else {
            SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");  // the sounds take memory too
            Sound::openDevice();
        }
        Screen::setDisplay(width, height);
        player.afterFrame = [this] { draw(); };
    }
    ~Walk() {
        if (!window) Sound::closeDevice();
    }

    bool run() {
        player.run(3);
        place = "the first title";
        open([&] { player.play("until scene \"main menu\" 30"); });
        player.run(10);
        const double title = peakMegabytes();
        for (const auto& [scene, data] : Content::scenes().entries())
            if (scene != "ingame") visit(scene);
        for (int vorl = 0; vorl < vorls; ++vorl) walkWith(vorl);

        std::printf("most held in pages: %.0f MB; longest reading at a change of scene: %.0f ms\n", mostHeld / 1e6,
                    longestOpening);
        bool good = within("first picture", firstPicture, firstPictureMilliseconds, "ms");
        good &= within("slowest scene, " + slowestSceneAt, slowestScene, sceneMilliseconds, "ms");
        good &=
            within("peak of memory up to the title", title, mostTitleMegabytes + (window ? driverMegabytes : 0), "MB");
        good &= within("peak of memory", peakMegabytes(), mostMegabytes, "MB");
        return within("longest wait, " + longestWaitAt, longestWait, longestWaitMilliseconds, "ms") && good;
    }

private:
    void visit(const std::string& scene) {
        place = scene;
        open([&] { player.open(scene); });
        player.run(3);
    }

    void walkWith(int vorl) {
        for (int stage = 0; stage < state::Stage::count; ++stage) {
            splashscript::progress.vorlskinchoosen[vorl] = (vorl + stage) % skins;
            player.play(fullyArmed(vorl, 5 * (vorl + stage)));
            fight(stage, vorl);
            if (stage == vorl) walkToTheEnd(stage);
        }
        visit("result");
        visit("customize");
        for (const char* door : {"btnmutations", "btnskills", "btnquestoption", "btncities"}) {
            visit("upgrade");
            if (player.canClick("btntutorialupgradeok")) player.play("click btntutorialupgradeok\nrun 0.5");
            if (player.canClick(door)) player.click(door);
            player.run(2);
        }
        std::printf("vorl %d: %.0f MB so far\n", vorl, peakMegabytes());
        std::fflush(stdout);
    }

    void fight(int stage, int vorl) {
        place = "vorl " + std::to_string(vorl) + " in stage " + std::to_string(stage);
        open([&] { openBattle(player, stage, vorl); });
        playFor(fightSeconds);
    }

    // The whole street and its boss.
    void walkToTheEnd(int stage) {
        const long end = World::frame() + framesOf(longestStreetSeconds);
        while (battle && World::frame() < end && !Object::find("mcbosswarning")) {
            trample(player);
            if (World::frame() % 100 == 0) playFor(0.01f);
        }
        if (stage <= state::Stage::cloudNine && !Object::find("mcbosswarning"))
            throw std::runtime_error("no boss came for " + place);
        playFor(bossSeconds);
    }

    void playFor(float seconds) {
        simple.playUntil(
            [] {
                if (battle) battle->health.vorlhp = battle->health.vorlhptemp;
                return !battle;
            },
            seconds);
    }

    void open(const std::function<void()>& opening) {
        const double began = processorMilliseconds();
        changingScene = true;
        opening();
        changingScene = false;
        picturesInScene = 0;
        while (picturesInScene == 0) player.step();
        if (const double took = processorMilliseconds() - began; took > slowestScene) {
            slowestScene = took;
            slowestSceneAt = place;
        }
    }

    // Twenty-five pictures a second leave less time for reading ahead than the game has. Painting reads no page.
    void draw() {
        if (changingScene || World::frame() % 4) return;
        const double before = Pages::secondsReading();
        const bool painted = World::frame() % 1000 == 0 || picturesInScene == 0;
        if (window) {
            window->pollEvents(false);
            painted ? window->show() : window->compose();
        } else {
            World::beforePicture();
            drawWorld(drawing, width, height);
            if (painted) paintInSoftware(drawing, canvas);
        }
        if (firstPicture == 0) firstPicture = processorMilliseconds();
        mostHeld = std::max(mostHeld, Pages::bytesHeld());
        const double waited = (Pages::secondsReading() - before) * 1000;
        if (picturesInScene++ == 0) {
            longestOpening = std::max(longestOpening, waited);
        } else if (battle && waited > longestWait) {
            longestWait = waited;
            longestWaitAt = place;
        }
    }

    Player player;
    SimplePlayer simple{player};
    std::optional<Window> window;
    Drawing drawing{.moreWillFollow = true};
    Image canvas;
    std::string place, longestWaitAt, slowestSceneAt;
    bool changingScene = false;
    int picturesInScene = 0;
    size_t mostHeld = 0;
    double longestWait = 0, longestOpening = 0, firstPicture = 0, slowestScene = 0;
};

}  // namespace

bool benchWalk(bool inWindow) { return Walk(inWindow).run(); }

}  // namespace tests
