#include "game/state/cloudsave.h"
#include "tests/state/startedgame.h"

namespace state {
namespace {

using namespace std::string_literals;
using Call = LocalServices::Call;

const std::string slot = "shared/Ada/vorlsave.slot", achievements = "shared/Ada/achievements.txt";

std::string unsent() { return "cloudsave.unsent-" + GameServices::client().storeId(); }

// Drives the cloud as the main menu does, while the scene stands still.
class Cloud : public StartedGame {
protected:
    Cloud() { player.play("account shared Ada"); }

    static void wait(int frames = 400) {
        while (frames-- > 0) GameServices::deliverAnswers();
    }

    std::string load() {
        if (!cloud.androidlogined) {
            cloud.androidwaitstat = "waitgooglecon";
            cloud.conngoogle();
            wait();
            if (!cloud.androidlogined) return cloud.androidwaitstat;
        }
        cloud.androidwaitstat = "waitload";
        cloud.loadsave();
        wait();
        return cloud.androidwaitstat;
    }

    void saveWithPoints(float points) {
        progress.vorlpts[0] = points;
        splashscript::savegame();
    }

    void chooseLocalSave() {
        cloud.androidsaveoncloud = false;
        splashscript::loadgame();
    }

    CloudSave& cloud = splashscript::cloudsave;
};

TEST_F(Cloud, AnEmptySlotTakesOverTheProgressAndTheLocalSaveStays) {
    saveWithPoints(300);
    EXPECT_EQ(load(), "nodata");
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(progress.vorlpts[0], 300);
    changeEverything();
    const Save inTheCloud = Save::live;
    splashscript::savegame();
    wait();
    restart();
    EXPECT_EQ(progress.vorlpts[0], 300);
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(cloud.androidlamamaen, "7/3/2026\n09:05");
    EXPECT_EQ(differencesFrom(inTheCloud), "");
}

TEST_F(Cloud, EachFailureHasItsWordAndLeavesTheLocalSaveActive) {
    saveWithPoints(300);
    for (const auto& [call, word] :
         {std::pair{Call::signIn, "googleconerror"}, {Call::open, "errorload"}, {Call::read, "cantaccess"}}) {
        LocalServices::conduct.failing = {call};
        EXPECT_EQ(load(), word);
        EXPECT_FALSE(cloud.androidsaveoncloud);
        EXPECT_EQ(progress.vorlpts[0], 300);
    }
}

TEST_F(Cloud, AnAnswerAfterCancellingChangesNothing) {
    load();
    progress.vorlpts[0] = 300;
    cloud.androidwaitstat = "waitload";
    cloud.loadsave();
    wait(1);
    cloud.androidwaitstat = "errorload";
    wait();
    EXPECT_EQ(progress.vorlpts[0], 300);
    EXPECT_EQ(cloud.androidwaitstat, "errorload");
}

TEST_F(Cloud, ASlowSaveHoldsTheMomentOfTheCall) {
    saveWithPoints(300);
    player.play("services slow");
    load();
    saveWithPoints(600);
    saveWithPoints(700);
    chooseLocalSave();
    wait();
    EXPECT_FALSE(Files::exists(unsent()));
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(progress.vorlpts[0], 700);
}

TEST_F(Cloud, ASaveThatDidNotArriveIsSentAtTheNextLoad) {
    load();
    saveWithPoints(500);
    wait();
    LocalServices::conduct.failing = {Call::commit};
    saveWithPoints(700);
    wait();
    for (const bool cloudWorksAgain : {false, true}) {
        if (cloudWorksAgain) LocalServices::conduct = {};
        restart();
        EXPECT_EQ(load(), "yesdata");
        EXPECT_EQ(progress.vorlpts[0], 700);
        EXPECT_EQ(Files::exists(unsent()), !cloudWorksAgain);
    }
    saveWithPoints(900);
    restart();
    load();
    EXPECT_EQ(progress.vorlpts[0], 900);
}

TEST_F(Cloud, AKeptSaveGivesWayToALaterOneFromElsewhere) {
    load();
    progress.vorlpts[0] = 900;
    const std::string elsewhere = "7/3/2026\n09:20\0"s + Save::live.bytes();
    saveWithPoints(700);
    restart();
    ASSERT_TRUE(Files::createFolder("shared/Ada") && Files::write(slot, elsewhere));
    load();
    EXPECT_EQ(progress.vorlpts[0], 900);
    EXPECT_EQ(Files::read(slot), elsewhere);
    EXPECT_TRUE(Files::exists(unsent() + ".overtaken1"));
}

TEST_F(Cloud, AKeptSaveGoesToNoOtherAccount) {
    saveWithPoints(300);
    load();
    saveWithPoints(700);
    for (const auto& [name, points] : {std::pair{"Bob", 300}, {"Ada", 700}}) {
        player.play("account shared "s + name);
        restart();
        load();
        EXPECT_EQ(progress.vorlpts[0], points) << name;
    }
}

TEST_F(Cloud, OurOwnEarlierSaveOvertakesNoLaterOneAndIsNotCopied) {
    load();
    saveWithPoints(600);
    wait(1);
    saveWithPoints(700);
    wait(1);
    restart();
    load();
    EXPECT_EQ(progress.vorlpts[0], 700);
    EXPECT_FALSE(Files::exists("shared/Ada/vorlsave.replaced1"));
}

TEST_F(Cloud, UnreadableBytesLeaveTheLiveStateAlone) {
    changeEverything();
    const Save before = Save::live;
    const std::string bytes = before.bytes();
    ASSERT_TRUE(Files::createFolder("shared/Ada") && Files::write(slot, "\0"s + bytes.substr(0, bytes.size() - 1)));
    EXPECT_EQ(load(), "cantaccess");
    EXPECT_FALSE(cloud.androidsaveoncloud);
    EXPECT_EQ(differencesFrom(before), "");
}

TEST_F(Cloud, AFileThatCannotBeReadFailsItsCallAndIsLeftAlone) {
    load();
    splashscript::addsecret(6, 1);
    saveWithPoints(500);
    wait();
    LocalServices::conduct.failing = {Call::commit};
    saveWithPoints(700);
    wait();
    LocalServices::conduct = {};
    for (const auto& [file, word] : {std::pair{slot, "errorload"}, {unsent(), "cantaccess"}}) {
        Files::readError = [unreadable = file](std::string_view path) { return unreadable.ends_with(path) ? EIO : 0; };
        EXPECT_EQ(load(), word);
    }
    Files::readError = [](std::string_view) { return EIO; };
    splashscript::addsecret(3, 50);
    wait();
    Files::readError = {};
    EXPECT_EQ(Files::read(achievements), "secret7 100\n");
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(progress.vorlpts[0], 700);
}

TEST_F(Cloud, ASaveThatIsNeitherHereNorThereIsOnTheScreen) {
    load();
    LocalServices::conduct.failing = {Call::commit};
    for (const bool diskWorks : {false, true}) {
        Files::diskAllows = [diskWorks] { return diskWorks; };
        saveWithPoints(700);
        wait();
        EXPECT_EQ(player.holds("object mcsavenotice"), !diskWorks);
    }
}

TEST_F(Cloud, SenselessNumbersFromThereAreMendedToo) {
    load();
    settings.vorlcontrollermode = 2;
    saveWithPoints(-5);
    wait();
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(settings.vorlcontrollermode, 0);
    EXPECT_EQ(progress.vorlpts[0], 0);
}

TEST_F(Cloud, ASecretIsReportedOnceAndOnlyWhileSignedIn) {
    EXPECT_TRUE(splashscript::addsecret(6, 1));
    load();
    EXPECT_FALSE(splashscript::addsecret(3, 6));
    EXPECT_TRUE(splashscript::addsecret(3, 50));
    EXPECT_FALSE(splashscript::addsecret(3, 1));
    EXPECT_EQ(progress.vorlsecretprogress[3], 7);
    EXPECT_THROW(splashscript::addsecret(53, 1), Missing);
    wait();
    EXPECT_EQ(Files::read(achievements), "secret4 100\n");
}

}  // namespace
}  // namespace state
