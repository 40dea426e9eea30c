#include "tests/benches/window.h"

#include "engine/application/window.h"
#include "game/battle/loop/health.h"
#include "game/state/splashscript.h"
#include "tests/support/simpleplayer.h"
#include "tests/support/smallbattle.h"

#include <chrono>
#include <cstdio>

namespace tests {
namespace {

using battle::battle;
using Time = std::chrono::steady_clock;

constexpr int leastPictures = 59;  // in any second
constexpr std::chrono::seconds tested{30};

// Fights by itself while the window keeps the time, counts the pictures of each second, and quits.
class picturecounter : public Component {
public:
    static inline int fewest = 0, total = 0;

private:
    void start() override {
        fewest = 1000;
        total = 0;
        began = second = Time::now();
    }

    void picture() override {
        ++total;
        ++inSecond;
        if (Time::now() < second + std::chrono::seconds(1)) return;
        std::printf("%d ", inSecond);
        fewest = std::min(fewest, inSecond);
        inSecond = 0;
        second += std::chrono::seconds(1);
        if (second >= began + tested) Application::quit();
    }

    void update() override {
        if (!battle || !battle->mcvorl) return;
        battle->health.vorlhp = battle->health.vorlhptemp;
        const long beat = World::frame() % 15;
        if (beat == 0) {
            if (const auto target = SimplePlayer::nearestTarget()) Input::reportPointer(Camera::toScreen(*target));
            Input::reportKey(World::frame() % 2 ? "Mouse1" : "Mouse0", true);
            Input::reportKey(state::splashscript::settings.vorlcontrollermapping[0][World::frame() / 15 % 5], true);
        } else if (beat == 5) {
            for (const char* button : {"Mouse0", "Mouse1"}) Input::reportKey(button, false);
            for (int skill = 0; skill < 5; ++skill)
                Input::reportKey(state::splashscript::settings.vorlcontrollermapping[0][skill], false);
        }
    }

    Time::time_point began, second;
    int inSecond = 0;
};
COMPONENT(picturecounter);

}  // namespace

bool benchWindow() {
    Player player;
    Window window("Vorl");
    player.play("maxout 0\nset vorlresolutionquality 2");
    openBattle(player, 0, 0);
    Object::create("counter", {}).add<picturecounter>();
    window.run();
    std::printf("\n%d x %d: %.1f pictures a second, %d in the worst\n", Screen::displayWidth(), Screen::displayHeight(),
                1.0 * picturecounter::total / tested.count(), picturecounter::fewest);
    return picturecounter::fewest >= leastPictures;
}

}  // namespace tests
