#include <gtest/gtest.h>
#include <malloc.h>

#include <random>
#include <set>

#include "engine/input/pointer.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"
#include "tests/armaments/outfit.h"
#include "tests/vorls/everyvorl.h"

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
            const long before = World::frame();
            act();
            const int pause = 1 + below(20);
            player.step(pause);
            frames += deedsTakeTime ? World::frame() - before : pause;
            if (Application::quitting()) player.restart();
            if (afterDeed) afterDeed();
        }
    }

    std::function<void()> afterDeed;
    bool deedsTakeTime = false;  // else only the pauses count, however long the pad's cursor is on its way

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

struct Evening {
    int vorl;
    bool byPad, maxedOut;
    int seed;
};

// Five mixed ones; with VORL_SEEDS each vorl by mouse and by pad, new and maxed out, once for each seed.
std::vector<Evening> evenings() {
    if (!std::getenv("VORL_SEEDS"))
        return {
            {0, false, false, 1}, {2, true, false, 1}, {4, false, false, 1}, {7, true, false, 1}, {8, false, true, 1}};
    std::vector<Evening> all;
    for (const int seed : seeds())
        for (int vorl = 0; vorl < 9; ++vorl)
            for (int way = 0; way < 4; ++way) all.push_back({vorl, way % 2 == 1, way >= 2, seed});
    return all;
}

std::string nameOf(const testing::TestParamInfo<Evening>& info) {
    const auto [vorl, byPad, maxedOut, seed] = info.param;
    return "vorl" + numText(vorl) + (byPad ? "_pad" : "_mouse") + (maxedOut ? "_maxed_" : "_new_") + numText(seed);
}

class RandomInput : public testing::TestWithParam<Evening> {
protected:
    // Scenes and templates are prepared when first needed and then kept; that is no leak.
    void prepareEverything() {
        for (const auto& [key, data] : Content::templates().entries()) Template::named(key).blueprint();
        for (const char* scene : menus) player.play("scene \"" + std::string(scene) + "\"");
        player.play("battle 0 0\nrestart");
    }

    void writeTheSave() {
        state::Progress& progress = state::splashscript::progress;
        for (int other = 0; other < 9; other += seed % 2 + 1) progress.vorldonetutorial[other] = 1;
        progress.vorlowned[vorl] = 1;
        if (GetParam().maxedOut) {
            player.play(fullyArmed(vorl, seed * 5));
            progress.vorldonetutorial[vorl] = 1;
            progress.vorlcityreached[vorl] = state::Stage::cloudNine;
            progress.vorlpts[vorl] = 1e6f;
            for (int place = 0; place < 12; ++place) {
                progress.vorlarmamentlist[vorl][place] = (seed + 4 * place) % battle::Armament::count;
                progress.vorlarmamentlevel[vorl][place] = place % 5;
            }
        }
        player.play("save");
    }

    // The monkey may have left for another vorl, or changed the controls.
    void returnToOurVorl() {
        player.open("main menu");
        state::splashscript::handover.vorlused = vorl;
        state::splashscript::handover.endlessmode = false;
        if (GetParam().byPad) player.usePad();
    }

    static constexpr std::array menus{"main menu", "vorl selection", "upgrade", "customize",
                                      "result",    "ending",         "endless"};
    const int vorl = GetParam().vorl;
    const int seed = GetParam().seed * 36 + vorl * 4 + GetParam().byPad + 2 * GetParam().maxedOut;
    Player player{static_cast<uint64_t>(seed)};
};

TEST_P(RandomInput, HalfAnHourBreaksNothingAndLeaksNothing) {
    prepareEverything();
    writeTheSave();
    Monkey monkey(player, seed);
    monkey.deedsTakeTime = true;
    monkey.afterDeed = [&] {
        player.byPad = GetParam().byPad && state::splashscript::settings.vorlcontrollermode == 1;
    };
    const auto bytesAtTheTitle = [&] { return returnToOurVorl(), bytesInUse(); };

    monkey.play(1);
    returnToOurVorl();
    openBattle(player, state::Stage::sunnyside, vorl);
    monkey.play(2);
    const size_t early = bytesAtTheTitle();
    for (const char* scene : menus) {
        returnToOurVorl();
        player.open(scene);
        monkey.play(scene == std::string("upgrade") ? 5 : 1);
    }
    for (int stage = 0; stage < state::Stage::count; ++stage) {
        returnToOurVorl();
        state::splashscript::handover.citycheckpointselected = stage == state::Stage::tutorial ? 0 : (seed + stage) % 2;
        openBattle(player, stage, vorl);
        monkey.play(2);
    }
    EXPECT_LE(bytesAtTheTitle(), early * 1.1);
    EXPECT_EQ(player.value("faults"), 0) << World::lastFault();
}

INSTANTIATE_TEST_SUITE_P(Evenings, RandomInput, testing::ValuesIn(evenings()), nameOf);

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
