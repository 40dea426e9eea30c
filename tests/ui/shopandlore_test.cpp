#include "tests/den/inden.h"
#include "tests/support/smallbattle.h"
#include "tests/ui/wildinput.h"

#include <map>
#include <set>
#include <sstream>

namespace {

constexpr int vorls = 9, skins = 11, firstSkinSecret = 21, allSkinsSecret = 22, achievedSound = 40;

void collectPictures(const Object& object, std::set<const Picture*>& found) {
    if (!object.active()) return;
    if (object.hasSprite() && object.sprite().visible) found.insert(object.sprite().picture);
    for (const Object* part : object.inside()) collectPictures(*part, found);
}

std::set<const Picture*> picturesOf(const Object& object) {
    std::set<const Picture*> found;
    collectPictures(object, found);
    return found;
}

struct Shop : tests::InDen {
    void openShop(int vorl, int points, const std::string& prepare = "") {
        player.play("scene \"main menu\"\n" + as(vorl, {{"vorlpts", points}}) + "\n" + prepare +
                    "\nscene customize\nrun 1");
    }
    void preview(int skin) {
        if (skin >= 6 && player.canClick("btnnextskin")) press("btnnextskin");
        player.click("btnpreviewskin", skin < 6 ? skin : skin - 5);
        player.run(0.3f);
    }
};

TEST_F(Shop, SellsOneSkinForADoubleClickAndItIsWornFromThenOn) {
    openShop(0, 9999);
    preview(1);
    EXPECT_FALSE(player.canClick("btnpurchasepts"));

    visit("btnmutations", as(0, {{"vorlpts", 20000}}));
    player.play("click btncustomize\nuntil scene \"customize\" 3\nrun 1");
    EXPECT_EQ(count("btnequipskin"), 1);
    preview(1);
    const Vec3 buy = shown("btnpurchasepts").position();
    for (int click = 0; click < 2; ++click) player.clickAt(buy);
    EXPECT_EQ(words("txtpts"), "10000");
    EXPECT_EQ(progress.vorlsecretprogress[firstSkinSecret], 1);
    EXPECT_EQ(Sound::timesPlayed(achievedSound), 1);
    press("btnawesomeskinads");
    player.play("click btnequipskin\nrun 0.1");
    const Picture* head = shown("mcwornskin").part("mcskull")->sprite().picture;
    EXPECT_NE(head, shown("mcshoppanel1").part("mcskull")->sprite().picture);

    player.play("restart\nexpect vorlpts[0] = 10000\nexpect vorlskinpurchased[0][1] = 1");
    tests::openBattle(player, 0, 0);
    player.run(0.1f);
    EXPECT_EQ(Object::find("mcvorl1(copy)")->part("mcskull")->sprite().picture, head);
    player.play("expect vorlarmor = 30");
}

TEST_F(Shop, CapsThePointsAndHonoursTheLastSkinBoughtByPadOnce) {
    std::string nearlyAll;
    for (int skin = 1; skin < skins - 1; ++skin) nearlyAll += "set vorlskinpurchased[4][" + numText(skin) + "] 1\n";
    openShop(4, 150000, nearlyAll);
    EXPECT_EQ(words("txtpts"), "99999");
    EXPECT_EQ(progress.vorlsecretprogress[allSkinsSecret], 0);
    player.usePad();
    preview(10);
    press("btnpurchasepts");
    EXPECT_EQ(words("txtpts"), "89999");
    EXPECT_EQ(progress.vorlsecretprogress[allSkinsSecret], 1);
    press("btnawesomeskinads");
    EXPECT_EQ(words("txtpage"), "2/2");
    EXPECT_EQ(count("btnequipskin"), 5);
    EXPECT_FALSE(player.canClick("btnnextskin"));
    player.play("scene customize\nrun 1\nexpect no object mcpopupui(copy)");
    player.play("click btncancelshop\nuntil scene \"upgrade\" 3");
}

TEST_F(Shop, ShowsEverySkinInPicturesOfItsOwnAndSaysWhatItGives) {
    const std::map<std::pair<int, int>, std::string> values{
        {{0, 1}, "30"}, {{0, 4}, "30"}, {{3, 2}, "10"}, {{3, 5}, "50"}, {{5, 1}, "200"}};
    for (int vorl = 0; vorl < vorls; ++vorl) {
        openShop(vorl, 0);
        std::set<std::set<const Picture*>> looks{picturesOf(shown("mcwornskin"))};
        for (int skin = 1; skin < skins; ++skin) {
            SCOPED_TRACE(numText(vorl) + ", skin " + numText(skin));
            preview(skin);
            looks.insert(picturesOf(shown("mcskinads")));
            const std::string& effect = words("txtskineffect");
            EXPECT_EQ(effect.find('X'), effect.npos);
            EXPECT_EQ(effect.find(">0<"), effect.npos);
            if (const auto value = values.find({vorl, skin}); value != values.end()) {
                EXPECT_NE(effect.find(">" + value->second + "<"), effect.npos) << effect;
            }
            press("btnawesomeskinads");
        }
        EXPECT_EQ(looks.size(), size_t{skins}) << vorl;
        preview(skins - 1);
        EXPECT_TRUE(looks.contains(picturesOf(shown("mcskinads")))) << vorl << ", looked at again";
    }
}

TEST_F(Shop, ItsOptionsSetTheMusicAndQuitWithASave) {
    openShop(0, 0, "set vorlvolbgm 50");
    const float before = shown("soundbgm").sound().volume;
    for (const char* button : {"btnoptioncustomize", "btnbgmup", "btnshopwarning", "btnshopexitcancel"}) press(button);
    EXPECT_FLOAT_EQ(shown("soundbgm").sound().volume, before * 51 / 50);
    EXPECT_FALSE(player.canClick("btnpreviewskin"));
    press("btnshopwarning");
    player.click("btnupgradeexitokay");
    EXPECT_TRUE(Application::quitting());
    player.play("restart\nexpect vorlvolbgm = 51");
}

struct Lore : Shop {
    void openLore(int vorl) {
        openSelection();
        const Data facts = Content::table("selection")[vorl];
        for (int act = 0; act < facts["act"].whole(); ++act) press("btnnextact");
        player.click("btnselectvorl", facts["panel"].whole() + 1);
        player.run(0.4f);
        press("btnlore");
    }
    void wheel(float notch, int times) {
        for (int i = 0; i < times; ++i) {
            Input::reportAxis("Mouse ScrollWheel", notch);
            player.step(2);
        }
    }
    void holdBinding(int entry) {
        const std::string key = "key " + settings.vorlcontrollermapping[1][entry];
        player.play(key + " down\nrun 0.1\n" + key + " up\nrun 0.1");
    }
    static float zoom() { return shown("mcpaper").scale().x; }
    static const std::string& topPage() {
        for (const Obj& page : shown("mcpages").children())
            if (page->posed().opacity == 1) return page->part("txtwords")->label().text();
        throw std::runtime_error("every page is turned away");
    }

    void readEveryPage(const std::function<void()>& zoomIn, const std::function<void()>& zoomOut) {
        std::set<std::pair<int, std::string>> read;
        std::string sentence;
        for (int vorl = 0; vorl < vorls; ++vorl) {
            openLore(vorl);
            EXPECT_FALSE(Object::find("btnprevdoc"));
            for (bool more = true; more;) {
                read.insert({vorl, topPage()});
                if (const size_t code = topPage().find('>'); code != std::string::npos) {
                    std::istringstream digits(topPage().substr(code + 1));
                    for (std::string dash = "-"; dash == "-"; digits >> dash) {
                        int letter = 0;
                        digits >> letter;
                        sentence += static_cast<char>('A' + letter - 1);
                    }
                    sentence += ' ';
                }
                zoomIn();
                EXPECT_NEAR(zoom(), 2, 0.11);
                zoomOut();
                EXPECT_NEAR(zoom(), 1, 0.11);
                more = static_cast<bool>(Object::find("btnnextdoc"));
                if (more) press("btnnextdoc");
                EXPECT_NEAR(zoom(), 1, 0.11) << "turning a page does not zoom";
            }
        }
        EXPECT_EQ(read.size(), 51u);
        EXPECT_EQ(sentence, "PIP HID THE POWER BILLS TO FREE THEM ALL ");
    }
};

TEST_F(Lore, EveryPageIsReachedAndZoomedByMouse) {
    readEveryPage([this] { wheel(0.1f, 7); }, [this] { wheel(-0.1f, 7); });
}

TEST_F(Lore, EveryPageIsReachedAndZoomedByPad) {
    openTitle();
    player.usePad();
    readEveryPage(
        [this] {
            player.play("pad Vertical 1\nrun 0.2\npad Vertical 0\nrun 0.1");  // off the button
            holdBinding(0);
        },
        [this] { holdBinding(1); });
    const float before = shown("mcpaper").x();
    player.play("pad Horizontal -1\nrun 0.5\npad Horizontal 0\nrun 0.1");
    EXPECT_NEAR(shown("mcpaper").x(), before - 1.5f, 0.1);
    player.play("pad Horizontal -1\nrun 6");
    EXPECT_NEAR(shown("mcpaper").x(), Camera::view().left, 0.05);
}

TEST_F(Lore, KnobsFollowTheHandOnEveryDisplayAndLetGoOfOneThatStrays) {
    for (const int width : {1280, 960}) {
        Screen::setDisplay(width, 720);
        openLore(4);
        const auto drag = [this](const char* knob, const List<Vec3>& way) {
            const Object& slider = *shown(knob).parent();
            pointAt(shown(knob).position());
            mouse(true);
            for (const Vec3 place : way)
                for (int frame = 0; frame < 2; ++frame) pointAt(slider.toWorld(place));
            mouse(false);
        };
        drag("btnlorezoom", {{0, 0}, {0, 0.6f}, {2, 0}});
        EXPECT_NEAR(zoom(), 2, 0.01);
        drag("btnlorezoom", {{2, 0}, {3, 0}});
        EXPECT_FLOAT_EQ(zoom(), 3);
        drag("btnloremove", {{0, -2}});
        EXPECT_FLOAT_EQ(shown("mcpaper").localPosition().y, 4.78f);
    }
}

TEST_F(Lore, OpensAfreshAndRestsBehindTheOptionsAndWhenClosed) {
    openLore(0);
    const std::string first = topPage();
    for (const char* button : {"btnnextdoc", "btnnextdoc", "btnprevdoc", "btnprevdoc"}) press(button);
    EXPECT_EQ(topPage(), first);
    press("btnnextdoc");
    press("btnoptionselection");
    wheel(0.1f, 1);
    press("btnselectionclose");
    wheel(0.1f, 1);
    EXPECT_FLOAT_EQ(zoom(), 1.2f);

    const int voice = Content::table("selection")[0]["voice"].whole(), heard = Sound::timesPlayed(voice);
    press("btncancellore");
    player.play("run 0.2\nexpect onpaper = 0\nexpect object btnannihilate\nexpect no object btnselectmainmenu");
    EXPECT_EQ(Sound::timesPlayed(voice), heard);
    press("btnlore");
    EXPECT_EQ(topPage(), first);
    EXPECT_FLOAT_EQ(zoom(), 1);
}

TEST_F(Lore, AndTheShopSurviveTwoWildMinutesEach) {
    openShop(2, 35000, "set vorlskinchoosen[2] 99\nsave\nrestart\nset vorlused 2");
    tests::wildInput(player, 3,
                     {"btnpreviewskin", "btnpurchasepts", "btnequipskin", "btnawesomeskinads", "btnnextskin",
                      "btnprevskin", "btnoptioncustomize", "btnshopclose", "btnshopexitcancel"},
                     [this] { player.play("set vorlused 2\nscene customize"); });
    EXPECT_EQ(progress.vorlpts[2], 5000);
    EXPECT_EQ(std::ranges::count(progress.vorlskinpurchased[2], 1), 4);

    openLore(0);
    tests::wildInput(player, 3,
                     {"btnlore", "btncancellore", "btnnextdoc", "btnprevdoc", "btnlorezoom", "btnloremove",
                      "btnselectvorl", "btnselectionclose", "btndestroystatscancel"},
                     [this] { openSelection(); });
}

}  // namespace
