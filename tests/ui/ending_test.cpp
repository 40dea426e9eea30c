#include "game/state/texts.h"
#include "tests/ui/menus.h"

#include <random>

namespace {

using state::splashscript;

class Ending : public tests::Menus {
protected:
    // Seconds from the scene's start to its button.
    float waitForButton() {
        player.open("ending");
        int frames = 0;
        for (; !Object::find("btnendingdone") && frames < 6000; ++frames) player.step();
        return static_cast<float>(frames) / 100;
    }
};

TEST_F(Ending, TypesTheVorlsTextThenLeadsThroughTheCreditsToTheDen) {
    player.begin();
    EXPECT_NEAR(waitForButton(), 23, 0.5);
    EXPECT_EQ(words("txtending"), splashscript::getinterfacetext(353));
    player.play("click btnendingdone\nrun 0.5\nclick btncreditsokay\nuntil scene upgrade 5");

    handover.vorlused = 8;
    splashscript::progress.vorlskinchoosen[8] = 3;
    waitForButton();
    EXPECT_EQ(words("txtending"), splashscript::getinterfacetext(389));
    for (const char* part : {"mcvorl", "mcobelisk1"})
        EXPECT_EQ(Object::find("ending9(copy)")->part(part)->part("mcskin")->state(), 3) << part;
    EXPECT_FALSE(Object::find("ending1(copy)"));
}

TEST_F(Ending, IsNotHurriedOrHeldUpByMashing) {
    std::mt19937 dice(7);
    const auto mash = [&] {
        const char* const keys[]{"Escape", "Space", "Return"};
        if (dice() % 4 == 0) player.play(std::string("key ") + keys[dice() % 3]);
        else player.clickAt(Camera::toWorld({float(dice() % Screen::width()), float(dice() % Screen::height())}));
    };
    player.open("ending");
    const long start = World::frame();
    while (!Object::find("btnendingdone") && World::frame() - start < framesOf(30)) mash();
    EXPECT_NEAR(World::frame() - start, framesOf(23), 50);
    while (Scenes::current() == "ending" && World::frame() - start < framesOf(120)) mash();
    EXPECT_EQ(Scenes::current(), "upgrade");
}

TEST_F(Ending, CountsCharactersNotBytesAndGetsPastAnEmptyLine) {
    const struct {
        std::string text;
        float seconds;
    } cases[]{{"éééééééééé", 6.2f}, {"ab\n\ncd", 12.1f}, {"ab\n", 9.06f}};
    player.begin();
    for (const auto& [text, seconds] : cases) {
        splashscript::texts.interfacetext[352] = text;
        EXPECT_NEAR(waitForButton(), seconds, 0.05) << text;
        EXPECT_EQ(words("txtending"), text);
    }
}

}  // namespace
