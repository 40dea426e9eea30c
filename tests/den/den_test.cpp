#include "game/battle/bosses/fight.h"
#include "game/battle/loop/story.h"
#include "game/den/mutationlab.h"
#include "game/den/prices.h"
#include "game/den/valuetexts.h"
#include "game/state/mutations.h"
#include "game/state/quests.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"
#include "game/ui/cursorscript.h"
#include "tests/den/inden.h"
#include "tests/support/simpleplayer.h"
#include "tests/ui/wildinput.h"

#include <numeric>
#include <utility>

namespace {

using den::ValueTexts;
using state::QuestSlot;
using state::splashscript;

struct Den : tests::InDen {
    static int marker(const char* button) { return shown(button).part("mcgem")->state(); }
};

TEST_F(Den, AnOddSaveIsPutInOrderAndSaved) {
    enter(
        "set vorlpts[0] 123456\nset vorlarmamentequippedlist[0][0] 3\nset vorlarmamentequippedlevel[0][0] 7\n"
        "set vorlmeatplaced[0] 2\nset vorlquestnumba[0][0][0] -1\nset vorlquestnumba[0][0][1] -1");
    EXPECT_FALSE(Object::find("mcnewquest"));
    EXPECT_FALSE(Object::find("mctutorial"));
    EXPECT_EQ(World::faults(), 0);
    player.play("restart\nscene \"main menu\"");
    EXPECT_EQ(progress.vorlpts[0], 99999);
    EXPECT_EQ(progress.vorlarmamentequippedlevel[0][0], 4);
    EXPECT_EQ(progress.vorlmeatplaced[0], 2);
    for (const List<int>& quest : progress.vorlquestnumba[0]) EXPECT_GE(quest[QuestSlot::remaining], 1);
}

TEST_F(Den, MissingSkillPointsAreGrantedAndNoneTakenAway) {
    enter("set vorllevel[0] 7\nset vorlskillpts[0] 0\nset vorlskilllvl[0][0] 0\nset vorlskilllvl[0][1] 1");
    EXPECT_EQ(progress.vorlskillpts[0], 4);
    EXPECT_TRUE(Object::find("mcnewskills"));
    enter("set vorllevel[0] 3");
    EXPECT_EQ(progress.vorlskillpts[0], 4);
    EXPECT_FALSE(Object::find("mcnewskills"));
}

TEST_F(Den, AQuestForALockedSkillIsReplaced) {
    enter("set vorllevel[0] 12");
    const auto& quests = splashscript::quests.questnumbaminmax;
    const auto locked =
        std::ranges::find_if(quests, [](const List<int>& quest) { return quest[2] == 0 && quest[3] == 3; });
    ASSERT_NE(locked, quests.end());
    const int number = static_cast<int>(locked - quests.begin());
    progress.vorlquestnumba[0][1] = {number, 5, 0, 5};
    enter("");
    EXPECT_NE(progress.vorlquestnumba[0][1][QuestSlot::number], number);
    EXPECT_GE(progress.vorlquestnumba[0][1][QuestSlot::remaining], 1);
    EXPECT_TRUE(handover.newquestnotif);
    enter(as(1, {}));
    EXPECT_FALSE(handover.newquestnotif) << "that was another vorl's";
}

TEST_F(Den, AMutationSurvivesQuittingFromTheLab) {
    visit("btnmutations", "set vorlpts[0] 2000");
    EXPECT_EQ(marker("btnmutation2"), 1);
    press("btnmutation1");
    press("btnmutationupgrade");
    EXPECT_EQ(progress.vorlpts[0], 0);
    EXPECT_EQ(progress.vorlmutationlvl[0][0], 0);
    EXPECT_FALSE(player.canClick("btnmutationupgrade"));
    EXPECT_EQ(shown("btnmutationupgrade").state(), 2);
    EXPECT_EQ(marker("btnmutation2"), 0);
    for (const char* button : {"btnmutationcancel", "btnoption", "btntoexit"}) press(button);
    player.click("btnupgradeexitokay");
    EXPECT_TRUE(Application::quitting());
    player.play("restart\nscene \"main menu\"\nexpect vorlmutationlvl[0][0] = 0\nexpect vorlpts[0] = 0");
}

TEST_F(Den, OnlyTheLastMutationLevelCountsForTheSecret) {
    visit("btnmutations", "set vorlpts[0] 50000\nset vorlmutationlvl[0][1] 2");
    press("btnmutation2");
    press("btnmutationupgrade");
    EXPECT_EQ(progress.vorlsecretprogress[20], 0);
    press("btnmutationupgrade");
    EXPECT_EQ(progress.vorlsecretprogress[20], 1);
    EXPECT_EQ(progress.vorlpts[0], 50000 - 8000 - 10000);
    EXPECT_FALSE(Object::find("btnmutationupgrade"));
    EXPECT_EQ(words("txtmutationdesccost"), "");
    EXPECT_EQ(marker("btnmutation2"), 2);
}

TEST_F(Den, APrizeIsAddedAndItsLabelFloatsAway) {
    enter("set vorlpts[0] 10");
    shown("MADER").get<den::upgradescript>().lab.createmutationprize(500, {});
    EXPECT_EQ(progress.vorlpts[0], 510);
    EXPECT_EQ(shown("mcmutationprize(copy)").part("txt1")->label().text(), "+500");
    player.run(2);
    EXPECT_FALSE(Object::find("mcmutationprize(copy)"));
}

TEST_F(Den, APrizeThatComesWhileThePlayerShopsCanBeSpentAtOnce) {
    const struct {
        List<std::string> way;
        const char* buy;
        int price;
    } rows[]{{{"btntamadecor"}, "btnbuydecor2", 1000},
             {{"btnmutations", "btnmutation1"}, "btnmutationupgrade", 2000},
             {{"btnmutations", "btnvorlarmament", "btnunlockpet2"}, "btnpetupgrade", 2000}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.buy);
        enter("set vorlpts[0] " + numText(row.price - 500));
        for (const std::string& button : row.way) player.play("click " + button + "\nrun 1.5");
        EXPECT_FALSE(player.canClick(row.buy));
        shown("MADER").get<den::upgradescript>().lab.createmutationprize(500, {});
        press(row.buy);
        EXPECT_EQ(progress.vorlpts[0], 0);
    }
}

TEST_F(Den, ALockedSkillCanBeReadAndAnOpenOneMastered) {
    visit("btnskills", "set vorllevel[0] 9\nset vorlskillpts[0] 2\nset vorlskilllvl[0][0] 7");
    EXPECT_EQ(shown("btnskillshow2").state(), 2);
    press("btnskillshow2");
    EXPECT_FALSE(player.canClick("btnskillupgrade"));
    press("btnskillclose");

    press("btnskillshow1");
    press("btnskillupgrade");
    EXPECT_EQ(progress.vorlsecretprogress[35], 0);
    press("btnskillupgrade");
    EXPECT_EQ(progress.vorlsecretprogress[35], 1);
    EXPECT_FALSE(Object::find("btnskillupgrade"));
    EXPECT_EQ(shown("mcskillbar").state(), 10);
    EXPECT_EQ(Object::findAll("mcskillbarlvlup(copy)").size(), 2);
    press("btnskillclose");
    press("btnskillshow1");
    EXPECT_FALSE(Object::find("mcskillbarlvlup(copy)"));
    press("btnskillclose");
    press("btnskilltoidle");
    player.play("restart\nscene \"main menu\"\nexpect vorlskilllvl[0][0] = 9\nexpect vorlskillpts[0] = 0");
}

TEST_F(Den, TheMapOffersWhatWasReached) {
    visit("btncities", "set vorllevel[0] 2\nset vorlcityreached[0] 1\nset vorlcitycheckpoint[0][0] 1");
    press("btncity1");
    EXPECT_FALSE(player.canClick("btncheckpointprev"));
    press("btncheckpointnext");
    EXPECT_EQ(words("txtcitytitle"), "Sunnyside 2");
    EXPECT_EQ(handover.citycheckpointselected, 1);
    EXPECT_FALSE(player.canClick("btncheckpointnext"));
    press("btncitycancel");
    EXPECT_FALSE(player.canClick("btncity3"));

    press("btncity2");
    EXPECT_EQ(handover.citycheckpointselected, 0);
    EXPECT_EQ(handover.cityselected, 0);
    EXPECT_FALSE(player.canClick("btncheckpointnext"));
    press("btncitygo");
    EXPECT_EQ(handover.cityselected, 1);
}

TEST_F(Den, ThePumpkinStageCostsAKey) {
    visit("btncities", "set vorllevel[0] 2\nset vorlhalloweenkey[0] 0");
    EXPECT_TRUE(player.canClick("btncity8"));
    shown("MADER").call("loadthiscity", {7});
    player.run(0.3f);
    EXPECT_FALSE(player.canClick("btncitygo"));
    progress.vorlhalloweenkey[0] = 2;
    for (const char* button : {"btnpumpkininfo", "btntutorialpumpkinok", "btncheckpointnext", "btncheckpointnext"})
        press(button);
    EXPECT_EQ(words("txtpumpkinkey1"), "1/2");
    EXPECT_EQ(words("txtcitytitle"), "Pumpkin Hollow - Hard");
    EXPECT_FALSE(player.canClick("btncheckpointnext"));
    press("btncitygo");
    EXPECT_EQ(progress.vorlhalloweenkey[0], 1);
}

TEST_F(Den, AVorlThatReplaysItsTutorialKeepsItsProgress) {
    visit("btncities", "set vorlcityreached[0] 6\nset vorllevel[0] 30\nset vorlpts[0] 777\nset vorldonetutorial[0] 1");
    press("btncity7");
    EXPECT_FALSE(Object::find("btnendlessgo"));
    EXPECT_FALSE(player.canClick("btncheckpointnext"));
    player.play("click btncitygo\nuntil scene ingame 5");
    {
        tests::SimplePlayer hands(player);
        const auto mayPause = [this] { return battle::battle->story.closed() && player.canClick("btnpause"); };
        ASSERT_TRUE(hands.playUntil("prisonbardestroyed > 0", 90));
        ASSERT_TRUE(hands.playUntil(mayPause, 30));
    }
    ASSERT_NE(progress.vorllevel[0], 30) << "the tutorial lends its own level";
    for (const char* button : {"btnpause", "btnexit", "btnexitokay"}) press(button);
    player.play("until scene \"vorl selection\" 5");
    EXPECT_EQ(progress.vorllevel[0], 30);
    EXPECT_EQ(progress.vorlpts[0], 777);
    EXPECT_EQ(progress.vorldonetutorial[0], 1);
}

TEST_F(Den, LeavingAnAreaAtOnceLeavesNoButtonBehind) {
    struct Trip {
        std::string there, back, lastButton;
    };
    enter("set vorllevel[0] 2");
    for (const Trip& trip : {Trip{"btnmutations", "btnmutationbackidle", "btnmutation11"},
                             {"btnskills", "btnskilltoidle", "btnskillshow5"},
                             {"btncities", "btncitiestoidle", "btncity8"}}) {
        player.play("click " + trip.there + "\nuntil object " + trip.back + " 2\nclick " + trip.back + "\nrun 1.5");
        EXPECT_FALSE(Object::find(trip.lastButton)) << trip.there;
        EXPECT_EQ(Camera::object().position(), Vec3(0, 0, -10));
    }
}

TEST_F(Den, AButtonThatIsSwitchedOffWhileHeldIsNotClicked) {
    visit("btnmutations", "set vorllevel[0] 2");
    pointAt(shown("btnmutationbackidle").position());
    mouse(true);
    shown("MADER").call("loadthismutation", {0});
    mouse(false);
    player.play("run 1\nclick btnmutationcancel\nclick btnmutationbackidle");
}

TEST_F(Den, EveryButtonCanBeReachedOnEveryShapeOfScreen) {
    for (const char* display : {"1280 1024", "1500 1000", "1280 768", "2560 1080", "900 1200"}) {
        SCOPED_TRACE(display);
        player.play(std::string("display ") + display + "\nrestart");
        enter("set vorllevel[0] 2\nset vorlcityreached[0] 6");
        const auto area = [this](const char* there, const std::string& buttons, int count, const char* back) {
            player.play(std::string("click ") + there + "\nrun 3.5");
            for (int number = 1; number <= count; ++number)
                EXPECT_TRUE(player.canClick(buttons + numText(number))) << buttons << number;
            player.play(std::string("click ") + back + "\nrun 3");
        };
        area("btnmutations", "btnmutation", 11, "btnmutationbackidle");
        area("btnskills", "btnskillshow", 5, "btnskilltoidle");
        area("btncities", "btncity", 7, "btncitiestoidle");
        area("btnquestoption", "", 0, "btnquesttoidle");
    }
}

TEST_F(Den, TheStickCursorTakesOnlyTheOpenPanel) {
    player.play(
        "scene \"main menu\"\nset vorlcontrollermode 1\nset vorllevel[0] 2\nsave\nrestart\nscene upgrade\nrun 1");
    const Object& cursor = ui::cursorscript::shared().object;
    const auto steerTo = [&](const char* button) {
        const auto gap = [&] { return shown(button).position() - cursor.position(); };
        player.until(
            [&] {
                Input::reportAxis("Horizontal", std::clamp(gap().x * 3, -1.f, 1.f));
                Input::reportAxis("Vertical", std::clamp(gap().y * 3, -1.f, 1.f));
                return gap().xy().length() < 0.02f;
            },
            3);
        player.play("pad Horizontal 0\npad Vertical 0\nrun 0.2");
    };
    const std::string select = "key " + settings.vorlcontrollermapping[1][0] + "\nrun 0.4";
    steerTo("btnoption");
    player.play(select);
    steerTo("btnmutations");
    EXPECT_EQ(shown("btnmutations").state(), 0);
    steerTo("btncloseupgradeoption");
    EXPECT_EQ(shown("btncloseupgradeoption").state(), 1);
    player.play(select + "\nexpect no object mcoptionsmobile");
    steerTo("btnmutations");
    EXPECT_EQ(shown("btnmutations").state(), 1);
}

// The numbers of a text, without its words.
std::string figures(const std::string& text) {
    std::string found;
    for (size_t at = 0; at < text.size(); ++at) {
        const auto digit = [&](size_t place) {
            return place < text.size() && std::isdigit(static_cast<unsigned char>(text[place]));
        };
        if (digit(at) || (text[at] == '.' && digit(at + 1))) found += text[at];
        else if (!found.empty() && found.back() != ' ') found += ' ';
    }
    return found;
}

TEST_F(Den, DescriptionsCarryTheRightNumbers) {
    player.open("main menu");
    EXPECT_EQ(figures(ValueTexts::mutation(1, -1)), "10 ");
    EXPECT_EQ(figures(ValueTexts::mutation(1, 0)), "10 15 ");
    EXPECT_EQ(figures(ValueTexts::mutation(1, 4)), "30 ");
    EXPECT_EQ(figures(ValueTexts::mutation(7, 0)), "1 20 1 25 ");
    EXPECT_EQ(figures(ValueTexts::skill(1, 1)), "1 350 2 350 ");
    EXPECT_EQ(figures(ValueTexts::skill(0, 9)), "14 " + numText(splashscript::tuning.voidsuckheal) + " ");
    EXPECT_EQ(figures(ValueTexts::skill(4, 1)), "3 3 ");  // a charge of 2.25 s lasts 3

    handover.vorlused = 1;
    const state::LevelRow& saved = splashscript::mutations.mutationnumba[1][6];
    EXPECT_EQ(figures(ValueTexts::mutation(6, 1)), numText(splashscript::tuning.iceshardatkspd * (1 - saved[1])) + " " +
                                                       numText(ceilwhole(saved[2] * 100)) + " ");

    handover.vorlused = 5;
    EXPECT_TRUE(ValueTexts::mutation(6, 0).starts_with("Does nothing yet. From level 2, chewing"));
    EXPECT_TRUE(ValueTexts::mutation(6, 1).starts_with("Chewing a building hardens you"));
    EXPECT_EQ(ValueTexts::figure(1.05f), "1.05");
    splashscript::settings.vorllanguageselected = 4;
    splashscript::readtextasset();
    EXPECT_EQ(ValueTexts::figure(1.05f), "1,05");
}

struct EachDen : Den, testing::WithParamInterface<int> {
    // Clicks `upgrade` as long as it can be clicked.
    void buyOut(const std::string& button, const char* upgrade, const char* description, const char* close) {
        press(button);
        for (bool more = true; more;) {
            EXPECT_EQ(words(description).find('X'), std::string::npos) << words(description);
            EXPECT_NE(words(description), "") << button;
            if ((more = player.canClick(upgrade))) player.click(upgrade);
        }
        player.click(close);
    }
};

TEST_P(EachDen, SellsEveryMutationAndSkillToItsLastLevelAndToNobodyElse) {
    const int vorl = GetParam();
    enter(as(vorl, {}));
    EXPECT_NE(words("txtbtntutorial2").find(splashscript::texts.vorlname[vorl]), std::string::npos);
    visit("btnmutations", as(vorl, {{"vorllevel", 50}}));
    auto mutations = progress.vorlmutationlvl, skills = progress.vorlskilllvl;
    auto points = progress.vorlpts, skillPoints = progress.vorlskillpts;
    for (int ke = 0; ke < 11; ++ke) {
        const List<float>& prices = den::Prices::all().mutationcost[vorl][ke];
        progress.vorlpts[vorl] =
            std::accumulate(prices.begin() + ceilwhole(mutations[vorl][ke]) + 1, prices.end(), 0.f);
        buyOut("btnmutation" + numText(ke + 1), "btnmutationupgrade", "txtmutationdescdesc", "btnmutationcancel");
        EXPECT_EQ(progress.vorlpts[vorl], 0) << ke;
    }
    player.play("click btnmutationbackidle\nrun 1\nclick btnskills\nrun 1");
    for (int ke = 0; ke < 5; ++ke)
        buyOut("btnskillshow" + numText(ke + 1), "btnskillupgrade", "txtskilldesc", "btnskillclose");

    std::ranges::fill(mutations[vorl], 4);
    std::ranges::fill(skills[vorl], 9);
    points[vorl] = skillPoints[vorl] = 0;
    EXPECT_EQ(progress.vorlmutationlvl, mutations);
    EXPECT_EQ(progress.vorlskilllvl, skills);
    EXPECT_EQ(progress.vorlpts, points);
    EXPECT_EQ(progress.vorlskillpts, skillPoints);
}

TEST_P(EachDen, SurvivesTwoWildMinutesOnAnOddSave) {
    const int vorl = GetParam();
    const std::string of = "[" + numText(vorl) + "]";
    std::string odd = as(vorl, {{"vorlpts", 30000},
                                {"vorllevel", 30},
                                {"vorlmeatowned", -3},
                                {"vorlmeatplaced", 3},
                                {"vorlpoopamount", 5},
                                {"vorlhungrylevel", 0}});
    for (int item = 0; item < 15; ++item)
        odd += "\nset vorldecorowned" + of + "[" + numText(item) + "] " + (item % 3 ? "-7" : "99");
    for (int ke = 0; ke < 11; ++ke) odd += "\nset vorlmutationlvl" + of + "[" + numText(ke) + "] -1";
    enter(odd);

    const List<std::string> waysHome{
        "btnpetclose",       "btnupgradeexitcancel", "btncloseupgradeoption", "btntutorialpumpkinok", "btndecorclose",
        "btnmutationcancel", "btnvorlstatscancel",   "btnskillclose",         "btncitycancel",        "btnquestcancel",
        "btnclosesecret",    "btnmutationbackidle",  "btnskilltoidle",        "btncitiestoidle",      "btnquesttoidle"};
    List<std::string> buttons{
        "btntamafeed",    "btntamapet",     "btntamadecor",       "btnvorlhappy", "mctamapoop",      "btnnextdecor",
        "btnprevdecor",   "btnmutations",   "btnmutationupgrade", "btnvorlstats", "btnvorlmutation", "btnvorlarmament",
        "btnbeastiary",   "btnskills",      "btnskillupgrade",    "btncities",    "btncity1",        "btncity8",
        "btnpumpkininfo", "btnquestoption", "btnquest",           "btnsecret",    "btnnextsecret",   "btnprevsecret"};
    for (const std::string& button : waysHome) buttons.add(button);
    for (const char* row : {"btnbuydecor", "btnmutation", "btnskillshow"})
        for (const int number : {1, 3, 5}) buttons.add(row + numText(number));

    bool sound = true;
    int purchases = 0;
    float before = progress.vorlpts[vorl] + progress.vorlskillpts[vorl];
    player.afterFrame = [&] {
        const float now = progress.vorlpts[vorl] + progress.vorlskillpts[vorl];
        purchases += now < std::exchange(before, now);
        sound = sound && progress.vorlpts[vorl] >= 0 && progress.vorlskillpts[vorl] >= 0 &&
                progress.vorlmeatowned[vorl] >= 0;
    };
    tests::wildInput(player, vorl, buttons, [&] { enter(as(vorl, {})); });
    player.afterFrame = nullptr;
    EXPECT_TRUE(sound);
    EXPECT_GT(purchases, 0);
    EXPECT_LE(std::ranges::max(progress.vorlmutationlvl[vorl]), 4);
    EXPECT_LE(std::ranges::max(progress.vorlskilllvl[vorl]), 9);
    const List<int>& levels = den::Prices::all().decoramount[vorl];
    for (int entry = 0; entry < levels.size(); ++entry) {
        EXPECT_GE(progress.vorldecorowned[vorl][entry], -1) << entry;
        EXPECT_LT(progress.vorldecorowned[vorl][entry], levels[entry]) << entry;
    }

    player.run(2);
    if (Scenes::current() != "upgrade") enter(as(vorl, {}));
    for (const std::string& button : waysHome)
        if (player.canClick(button)) player.play("click " + button + "\nrun 1.5");
    for (const char* button :
         {"btnmutations", "btnskills", "btncities", "btnquestoption", "btntamapet", "btnvorlhappy"})
        EXPECT_TRUE(player.canClick(button)) << button;
}

INSTANTIATE_TEST_SUITE_P(, EachDen, testing::Range(0, 9));

}  // namespace
