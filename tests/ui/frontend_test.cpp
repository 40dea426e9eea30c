#include "game/ui/parentscript.h"
#include "tests/ui/menus.h"

namespace {

using FrontEnd = tests::Menus;

TEST_F(FrontEnd, TheSplashShowsALogoAtOnceAndSoonEndsByItself) {
    player.step();
    EXPECT_EQ(shown("mclogo").posed().opacity, 1);
    player.run(1);
    EXPECT_TRUE(shown("mcqv").sound().isPlaying());
    player.play("until object kestrointro 2.5\nexpect no object mcqv\nuntil scene \"main menu\" 3.5");
}

TEST_F(FrontEnd, ASkipCancelsThePauseAndGoesOnePhaseOn) {
    player.play("run 0.1\nuntil no object mcqv 4\nkey Escape\nrun 1\nexpect object kestrointro");
    player.play("key A down\nrun 0.1\nexpect object kestrointro\nkey A up\nexpect scene \"main menu\"");
    player.play("restart\nrun 0.1\nclick btnsplashskip\nexpect no object mcqv\nexpect object kestrointro");
}

TEST_F(FrontEnd, MeteorsKeepFallingAndTheirDustGoes) {
    openTitle();
    player.run(10);
    EXPECT_GE(Sound::timesPlayed(30), 3);
    player.play("until meteorbigphase = 1 4\nuntil meteorbigphase = 0 1\nrun 0.6");
    EXPECT_TRUE(Object::findAll("fxmmmeteordust(copy)").empty());
}

TEST_F(FrontEnd, LanguagesGoRoundAndRelabelHiddenPanelsToo) {
    openOptions();
    player.play("click btnprevlanguage\nexpect vorllanguageselected = 4\nexpect text txtlanguagemobile \"Deutsch\"");
    player.click("btnmainmenuoptionsok");
    EXPECT_EQ(shown("btnstartgame").part("txt1")->label().text(), "Spiel starten");
    player.play("click btnmainmenuoptions\nrun 0.3\nclick btnnextlanguage\nexpect vorllanguageselected = 0");
}

TEST_F(FrontEnd, AResetAsksFirstTakesOneVorlAndIsSaved) {
    openOptions();
    player.play(R"(set vorllevel[7] 20
        set vorllevel[8] 30
        save
        click btnresetgame
        run 0.3
        click btnnextactreset
        click btnnextactreset
        click btnreset2
        run 0.3
        click btnnodelete
        run 0.3
        click btnreset3
        run 0.3
        expect text textbtnwarningreset "Delete the progress of Ezer for good?"
        click btnyesdelete
        restart
        expect vorllevel[7] = 20
        expect vorllevel[8] = 1)");
}

TEST_F(FrontEnd, QuittingSavesTheVolumes) {
    openOptions();
    player.play("set vorlvolsfx 20\nclick btnsfxup\nclick btnmainmenuoptionsok\nclick btnmainmenuexit");
    EXPECT_TRUE(Application::quitting());
    player.play("restart\nexpect vorlvolsfx = 21");
}

TEST_F(FrontEnd, ClosingTheWindowSavesEverywhereButInABattle) {
    for (const std::string scene : {"main menu", "vorl selection", "upgrade", "result", "ingame"}) {
        player.play("restart\nrun 0.1\nset vorlvolsfx 20\nsave\nscene \"" + scene + "\"\nrun 0.2\nset vorlvolsfx 35");
        World::quit();
        player.play("restart\nrun 0.1");
        EXPECT_EQ(settings.vorlvolsfx, scene == "ingame" ? 20 : 35) << scene;
    }
}

TEST_F(FrontEnd, ClosedOptionsAreSavedBeforeAnyBattleCanLoseThem) {
    for (const auto& [scene, open, close] : {std::tuple{"main menu", "btnmainmenuoptions", "btnmainmenuoptionsok"},
                                             {"vorl selection", "btnoptionselection", "btnselectionclose"},
                                             {"upgrade", "btnoption", "btncloseupgradeoption"}}) {
        player.play("restart\nrun 0.1\nset vorlvolbgm 20\nset vorllevel[0] 2\nsave");
        player.play(std::string("scene \"") + scene + "\"\nrun 2\nclick " + open + "\nrun 0.3\nclick btnbgmup\nclick " +
                    close);
        player.play("restart\nrun 0.1");
        EXPECT_EQ(settings.vorlvolbgm, 21) << scene;
    }
}

TEST_F(FrontEnd, AVorlThatCannotFightShowsItsLockAndCanOnlyBeLookedAt) {
    openSelection();
    EXPECT_FALSE(shown("mcpanel1").part("mclocked")->active());
    EXPECT_TRUE(shown("mcpanel2").part("mclocked")->active());
    player.play("click btnselectvorl 2\nrun 0.5");
    EXPECT_FALSE(player.canClick("btnannihilate"));
}

TEST_F(FrontEnd, TheSecondActShowsItsVorlsBackwardsUnderAQuietSky) {
    openSelection();
    player.play("expect no object btnprevact\nexpect object fxmountainfire\nclick btnnextact\nrun 3");
    EXPECT_EQ(shown("mcpanel1").get<ui::parentscript>().ke, 5);
    EXPECT_EQ(shown("mcpanel3").get<ui::parentscript>().ke, 3);
    EXPECT_EQ(Camera::object().part("mcweather")->childCount(), 0);

    progress.vorllevel[4] = 12;
    player.clickAt(shown("mcpanel2").part("btnselectvorl")->position());
    player.run(0.4f);
    EXPECT_EQ(Sound::timesPlayed(124), 1);
    EXPECT_EQ(words("txtname"), "Nullisar");
    EXPECT_EQ(words("txtlvl"), "Level 12");
    EXPECT_EQ(words("txtdiff"), "Hard");

    player.play("click btncancelselect\nrun 0.5\nexpect no object mcinfomader\nclick btnselectvorl\nrun 0.5");
    EXPECT_EQ(words("txtname"), "Nebular");
}

TEST_F(FrontEnd, ANewVorlStartsInItsTutorialAndAKnownOneAtHome) {
    for (const bool known : {false, true}) {
        openSelection();
        progress.vorldonetutorial[0] = known;
        handover.cityselected = handover.citycheckpointselected = 2;
        player.play("click btnselectvorl\nrun 0.5\nclick btnannihilate");
        EXPECT_EQ(shown("mctransisi1(copy)").get<ui::parentscript>().scenetujuan, known ? "upgrade" : "ingame");
        EXPECT_EQ(handover.cityselected, known ? 2 : 6);
        EXPECT_EQ(handover.citycheckpointselected, 0);
    }
}

TEST_F(FrontEnd, TheDamageReportEndsOnItsThirdPage) {
    openSelection();
    progress.vorlstatsofdestruction[18] = 1234;
    player.play("click btnoptionstats\nrun 0.3");
    EXPECT_FALSE(player.canClick("btnprevdestroystats"));
    player.play("click btnnextdestroystats\nclick btnnextdestroystats\nrun 0.1");
    EXPECT_FALSE(player.canClick("btnnextdestroystats"));
    EXPECT_EQ(shown("btnnextdestroystats").state(), 2);
    EXPECT_EQ(shown("txtdestroystats2").child(2).label().text(), "1234");
    EXPECT_EQ(shown("txtdestroystats1").child(3).label().text(), "");
}

}  // namespace
