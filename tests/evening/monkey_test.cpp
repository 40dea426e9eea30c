#include <gtest/gtest.h>
#include <malloc.h>

#include <random>
#include <set>

#include "engine/input/pointer.h"
#include "game/state/splashscript.h"
#include "tests/support/player.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace tests {
namespace {

size_t bytesInUse() {
#ifdef __SANITIZE_ADDRESS__
    return __sanitizer_get_current_allocated_bytes();
#else
    return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}

// Random hands with a source of their own. Half of their clicks are aimed at a button, so that they get around.
class Monkey {
public:
    Monkey(Player& player, int seed) : player(player), dice(seed) {}

    void play(int minutes) {
        for (const long end = frames + minutes * 6000L; frames < end;) {
            act();
            const int pause = 1 + below(20);
            player.step(pause);
            frames += pause;
            if (Application::quitting()) player.restart();
            if (afterDeed) afterDeed();
        }
    }

    std::function<void()> afterDeed;

private:
    int below(size_t end) { return static_cast<int>(dice() % end); }

    void act() {
        static const List<Key> keys{"Alpha1",
                                    "Alpha2",
                                    "Alpha3",
                                    "Alpha4",
                                    "Alpha5",
                                    "A",
                                    "D",
                                    "Space",
                                    "LeftArrow",
                                    "Mouse0",
                                    "Mouse1",
                                    "Joystick1Button0",
                                    "Joystick1Button1",
                                    "Joystick1Button4"};
        static const List<const char*> axes{"Horizontal", "Vertical", "RT", "LT", "DPAD"};
        const int deed = below(100);
        if (deed < 1) player.play("key Escape");
        else if (deed < 5) Input::reportAxis(axes[below(axes.size())], below(3) - 1);
        else if (deed < 7) letGo(keys, axes);
        else if (deed < 25) Input::reportKey(keys[below(keys.size())], deed % 2 == 0);
        else if (deed < 45) clickAButton();
        else if (deed < 85) player.clickAt(Camera::toWorld(anywhere()), deed % 3 == 0);
        else Input::reportPointer(anywhere());
    }

    static void letGo(const List<Key>& keys, const List<const char*>& axes) {
        for (const Key key : keys) Input::reportKey(key, false);
        for (const char* axis : axes) Input::reportAxis(axis, 0);
    }

    Vec2 anywhere() {
        return {static_cast<float>(below(Screen::width())), static_cast<float>(below(Screen::height()))};
    }

    void clickAButton() {
        List<const Collider*> buttons;
        for (const Collider* collider : Contacts::colliders()) {
            if (collider->object.layer != Layer::named("button") || !collider->object.active()) continue;
            if (collider->object.name() == "btnpause" && below(40) != 0) continue;  // let battles last
            const Vec2 centre = collider->bounds().centre();
            if (Camera::view().contains(centre) && Pointer::objectAt(centre) == &collider->object)
                buttons.add(collider);
        }
        if (buttons.empty()) return;
        std::ranges::sort(buttons, {}, [](const Collider* collider) { return collider->object.birth(); });
        const Vec2 centre = buttons[below(buttons.size())]->bounds().centre();
        player.clickAt({centre.x, centre.y}, player.byPad);
    }

    Player& player;
    std::mt19937 dice;
    long frames = 0;
};

class RandomInput : public testing::TestWithParam<int> {};

TEST_P(RandomInput, HalfAnHourBreaksNothingAndLeaksNothing) {
    Player player(GetParam());
    // Scenes and templates are prepared when first needed and then kept; that is no leak.
    for (const auto& [key, data] : Content::templates().entries()) Template::named(key).blueprint();
    player.play(
        "scene \"main menu\"\nscene \"vorl selection\"\nscene upgrade\nscene customize\nscene result\nscene "
        "ending\nscene "
        "endless\nbattle 0 "
        "0\nrestart");
    for (int vorl = 0; vorl < 9; vorl += GetParam() % 2 + 1)
        player.play("set vorldonetutorial[" + numText(vorl) + "] 1");
    player.play("save");

    Monkey monkey(player, GetParam());
    monkey.play(5);
    const size_t early = bytesInUse();
    for (const char* scene : {"main menu", "vorl selection", "upgrade", "result", "ending", "endless", "ingame"}) {
        player.open(scene);
        monkey.play(5);
    }
    player.play("scene \"main menu\"\nbattle 7 0");
    monkey.play(1);
    EXPECT_LE(bytesInUse(), early * 1.1);
    EXPECT_EQ(player.value("faults"), 0) << World::lastFault();
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomInput, testing::Range(1, 6));

class RandomOptions : public testing::TestWithParam<std::tuple<bool, bool>> {};

TEST_P(RandomOptions, OnePanelIsShownAtATimeAndThePadKeepsItsSelect) {
    const auto [byPad, services] = GetParam();
    Player player;
    if (services) player.play("account shared Ada\nservices slow");
    List<const char*> panels{"mcoptionsetting",  "mccontrollersetting", "mcresetsavemader", "mckeyboardmapping",
                             "mcgamepadmapping", "mcoptionsmenumobile", "btnstartgame"};
    if (services) panels.add("mcgooglecloudsetting");
    std::set<std::string> seen;

    Monkey monkey(player, 1 + byPad + 2 * services);
    monkey.afterDeed = [&] {
        if (Scenes::current() != "main menu") player.open("main menu");
        const state::Settings& settings = state::splashscript::settings;
        player.byPad = byPad && settings.vorlcontrollermode == 1;
        if (player.canClick("btnmainmenuoptions"))
            player.clickAt(Object::find("btnmainmenuoptions")->position(), player.byPad);
        std::string up;
        for (const char* panel : panels)
            if (Object::find(panel)) up += *seen.insert(panel).first + " ";
        ASSERT_LE(std::ranges::count(up, ' '), 1) << up;
        ASSERT_TRUE(Key(settings.vorlcontrollermapping[1][0]));
    };
    player.open("main menu");
    if (byPad) player.usePad();
    monkey.play(10);
    seen.insert("btnstartgame");
    EXPECT_EQ(seen, std::set<std::string>(panels.begin(), panels.end()));
}

INSTANTIATE_TEST_SUITE_P(ByPadAndWithServices, RandomOptions, testing::Combine(testing::Bool(), testing::Bool()));

}  // namespace
}  // namespace tests
