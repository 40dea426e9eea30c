#include "game/den/valuetexts.h"
#include "game/state/secrets.h"
#include "game/state/texts.h"
#include "tests/ui/menus.h"

#include <random>

namespace {

using state::splashscript;

struct ArmamentLab : tests::Menus {
    void visit(float points, const List<int>& stored, const List<int>& equipped = {}, int slots = 1) {
        player.open("main menu");
        progress.vorllevel[0] = 2;
        progress.vorlpts[0] = points;
        progress.vorlarmamentslotunlocked[0] = slots;
        std::ranges::copy(stored, progress.vorlarmamentlist[0].begin());
        std::ranges::copy(equipped, progress.vorlarmamentequippedlist[0].begin());
        player.play("scene upgrade\nrun 1\nclick btnmutations\nrun 1.5");
    }
    void press(const List<std::string>& buttons) {
        for (const std::string& button : buttons) player.play("click " + button + "\nrun 0.1");
    }
    static List<int> filled(List<int> places) {
        std::erase(places, -1);
        return places;
    }
    List<int> store() const { return filled(progress.vorlarmamentlist[0]); }
    List<int> equipped() const { return filled(progress.vorlarmamentequippedlist[0]); }

    const List<int> fullStore{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14};
};

TEST_F(ArmamentLab, PointsBuyEverySlotAndOneTopLevel) {
    visit(24000, {7, 8, 9, 10, 11, 12});
    EXPECT_TRUE(Object::find("mcnewpet"));
    press({"btnvorlarmament", "btndetailpetinv1", "btnpetequip"});
    EXPECT_TRUE(splashscript::secrets.complete(16));
    EXPECT_FALSE(Object::find("mcnewpet"));
    for (int slot = 2; slot <= 5; ++slot) {
        EXPECT_FALSE(splashscript::secrets.complete(17));
        press({"btnunlockpet" + numText(slot), "btnpetupgrade", "btndetailpetinv1", "btnpetequip"});
    }
    EXPECT_TRUE(splashscript::secrets.complete(17));

    press({"btnupgradepet5", "btnpetupgrade", "btnpetupgrade", "btnpetupgrade"});
    EXPECT_FALSE(splashscript::secrets.complete(37));
    press({"btnpetupgrade"});
    EXPECT_TRUE(splashscript::secrets.complete(37));
    EXPECT_FALSE(Object::find("btnpetupgrade"));
    EXPECT_EQ(progress.vorlpts[0], 0);
    press({"btnpetclose", "btndetailpetinv1"});
    EXPECT_FALSE(player.canClick("btnpetupgrade"));

    press({"btnpetclose", "btnmutationbackidle"});
    player.play("restart\nscene \"main menu\"");
    EXPECT_EQ(equipped(), (List<int>{7, 8, 9, 10, 11}));
    EXPECT_EQ(progress.vorlarmamentequippedlevel[0], (List<int>{0, 0, 0, 0, 4, -1, -1, -1, -1, -1}));
    EXPECT_EQ(store(), List<int>{12});
}

TEST_F(ArmamentLab, OneNoticeFollowsTheOtherAboveTheTabs) {
    visit(0, {12}, {1, 6, 7, 10}, 5);
    press({"btnvorlarmament", "btndetailpetinv1", "btnpetequip"});
    EXPECT_EQ(words("txtname"), splashscript::texts.vorlsecretnamelist[16]);
    player.run(4);
    EXPECT_EQ(words("txtname"), splashscript::texts.vorlsecretnamelist[17]);
    player.run(3);
    EXPECT_FALSE(Object::find("mcpopupui(copy)"));
}

TEST_F(ArmamentLab, NothingMovesToWhereNoPlaceIsFree) {
    visit(0, fullStore, {40});
    press({"btnvorlarmament", "btndetailpetinv2"});
    EXPECT_FALSE(player.canClick("btnpetequip"));
    EXPECT_EQ(words("txtfullslot"), splashscript::getinterfacetext(112));
    for (const char* operation : {"equipthepet", "unequipthepet", "upgradepet", "yesrelease"})
        shown("MADER").call(operation);
    press({"btnpetclose", "btnupgradepet1"});
    EXPECT_FALSE(player.canClick("btnpetunequip"));
    EXPECT_EQ(words("txtfullslot"), splashscript::getinterfacetext(111));
    for (const char* operation : {"equipthepet", "unequipthepet"}) shown("MADER").call(operation);
    EXPECT_EQ(store(), fullStore);
    EXPECT_EQ(equipped(), List<int>{40});
    EXPECT_EQ(progress.vorlpts[0], 0);
}

TEST_F(ArmamentLab, ReleasingFromTheLastPageTakesThatOneAlone) {
    visit(1000, fullStore, {40});
    press({"btnvorlarmament", "btnnextpet", "btnnextpet"});
    EXPECT_FALSE(player.canClick("btnnextpet"));
    press({"btndetailpetinv4", "btnpetupgrade", "btnpetclose"});
    press({"btndetailpetinv3", "btnpetrelease", "btnnorelease", "btnpetrelease", "btnyesrelease"});
    EXPECT_EQ(store(), (List<int>{0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 14}));
    EXPECT_EQ(progress.vorlarmamentlevel[0][12], 1);
    EXPECT_EQ(words("txtpetpage"), "3/3");

    press({"btnupgradepet1", "btnpetunequip"});
    EXPECT_EQ(store().back(), 40);
    EXPECT_TRUE(equipped().empty());
}

TEST_F(ArmamentLab, EveryTabIsReachedFromEveryOtherAndNoneBehindADetail) {
    const std::pair<const char*, const char*> tabs[]{
        {"btnvorlmutation", "mcmutationparent"}, {"btnvorlarmament", "mcuiarmament"}, {"btnbeastiary", "mcbestiary"}};
    visit(0, {3});
    for (const bool byPad : {false, true}) {
        if (byPad) player.usePad();
        for (const int next : {1, 2, 0, 2, 1, 0}) {
            press({tabs[next].first, "btnvorlstats", "btnvorlstatscancel"});
            for (int tab = 0; tab < 3; ++tab) EXPECT_EQ(static_cast<bool>(Object::find(tabs[tab].second)), tab == next);
        }
    }
    press({"btnvorlarmament", "btndetailpetinv1"});
    for (const char* button : {"btnvorlmutation", "btnbeastiary", "btnvorlstats", "btncustomize", "btnnextpet"})
        EXPECT_FALSE(shown(button).collider().enabled()) << button;
    player.play("click btnpetclose\nclick btnmutationbackidle\nrun 1.5\nclick btnmutations\nrun 2.5");
    EXPECT_TRUE(player.canClick("btnmutation11"));
}

TEST_F(ArmamentLab, TheBestiaryShowsWhatAnyVorlHasFound) {
    visit(0, {});
    progress.vorlarmamentowned[13] = 1;
    press({"btnbeastiary", "btnbestiarynext", "btnbestiarynext"});
    EXPECT_EQ(words("txtbestiarypage"), "3/8");
    EXPECT_EQ(shown("mcbestiarypanel1").part("txt2")->label().text(), "");
    EXPECT_EQ(shown("mcbestiarypanel2").part("txt2")->label().text(),
              "Raises your maximum health by " + den::ValueTexts::yellow("5") + "%.");
}

TEST_F(ArmamentLab, ThePigsPotionsAreSaidToHoldWhatTheyHold) {
    player.open("main menu");
    const int flyingPig = 38;
    EXPECT_NE(den::ValueTexts::armament(flyingPig, 1).find(den::ValueTexts::yellow("534")), std::string::npos);
}

TEST_F(ArmamentLab, MashedButtonsOnAnOddSaveLoseAndDoubleNothing) {
    player.open("main menu");
    progress.vorlarmamentlevel[0][1] = 9;
    progress.vorlarmamentlevel[0][4] = -3;
    visit(15000, {48, 20, -7, -1, 21, -1, 22}, {30, 31, 32, 33, 34, 35, 36, 37, 38, 39}, 0);
    List<std::string> buttons{"btnvorlarmament", "btnvorlmutation", "btnbeastiary", "btnnextpet",
                              "btnprevpet",      "btnpetupgrade",   "btnpetequip",  "btnpetunequip",
                              "btnpetrelease",   "btnnorelease",    "btnpetclose",  "btnbestiarynext"};
    for (const char* stem : {"btndetailpetinv", "btnupgradepet", "btnunlockpet"})
        for (int digit = 1; digit <= 5; ++digit) buttons.add(stem + numText(digit));
    std::mt19937 dice(3);
    for (int round = 0; round < 3000; ++round) {
        const std::string& button = buttons[static_cast<int>(dice() % buttons.size())];
        if (player.canClick(button)) player.click(button);
    }
    List<int> all = store();
    for (const int type : equipped()) all.add(type);
    std::ranges::sort(all);
    EXPECT_EQ(all, (List<int>{20, 21, 22, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39}));
    EXPECT_GE(progress.vorlpts[0], 0);
    EXPECT_LT(progress.vorlpts[0], 15000);
    player.play("battle 0 0\nrun 6\nexpect armamentlist == " + numText(equipped().size()));
}

}  // namespace
