#include "game/state/cloudsave.h"
#include "game/state/saverecord.h"
#include "tests/state/startedgame.h"

namespace state {
namespace {

using namespace std::string_literals;
using Call = LocalServices::Call;

const std::string slot = "shared/Ada/vorlsave.slot", achievements = "shared/Ada/achievements.txt";

// The newest save that this device keeps.
std::string kept() {
    for (const auto& entry : std::filesystem::directory_iterator(Files::folder()))
        if (const std::string name = entry.path().filename();
            name.starts_with("cloudsave.") && name.find_first_of("-.", 10) == name.npos)
            return name;
    return "";
}

float pointsIn(const std::string& file) {
    const std::string stored = Files::read(file).value_or("");
    const std::optional<Save> save = SaveRecord::read(stored.substr(stored.find('\0') + 1));
    return save ? save->vorlpts[0] : -1;
}

// What makes the rest of the name depends on the bytes.
std::string copyIn(const std::string& account) {
    for (const auto& entry : std::filesystem::directory_iterator(Files::folder() / "shared" / account))
        if (const std::string name = entry.path().filename(); name.starts_with("vorlsave.replaced"))
            return "shared/" + account + "/" + name;
    return "";
}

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

    // Another device plays what is in the account's folder, or a game of its own.
    void saveElsewhere(const char* name, float points, std::uint64_t playTime) {
        const Account elsewhere(Files::folder() / "shared" / name, name);
        Account::Slot theirs = *elsewhere.slot("vorlsave");
        theirs.game.devices["elsewhere"] = theirs.game.playTime = playTime;
        progress.vorlpts[0] = points;
        theirs.bytes = Save::live.bytes();
        ASSERT_TRUE(elsewhere.commit(theirs));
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
    EXPECT_EQ(pointsIn(slot), 700);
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
        EXPECT_EQ(pointsIn(slot), cloudWorksAgain ? 700 : 500);
    }
    saveWithPoints(900);
    restart();
    load();
    EXPECT_EQ(progress.vorlpts[0], 900);
}

TEST_F(Cloud, AgainstAnUnseenSaveTheLongerPlayTimeStandsAndTheOtherIsKept) {
    struct Case {
        const char* account;
        bool longerThere, goesOn;
        float live, copied;
    };
    for (const Case& each : {Case{"A", false, false, 700, 900},
                             {"B", false, true, 800, 900},
                             {"C", true, false, 900, 700},
                             {"D", true, true, 900, 800}}) {
        SCOPED_TRACE(each.account);
        player.play("account shared "s + each.account);
        restart();
        load();
        saveElsewhere(each.account, 900, each.longerThere ? 1000 : 1);
        saveWithPoints(700);
        if (each.goesOn) {
            wait();
            saveWithPoints(800);
            wait();
            EXPECT_EQ(player.holds("object mcsavenotice"), each.longerThere);
        }
        restart();
        EXPECT_EQ(load(), "yesdata");
        EXPECT_EQ(progress.vorlpts[0], each.live);
        EXPECT_EQ(player.holds("object mcsavenotice"), each.longerThere);
        EXPECT_EQ(pointsIn(copyIn(each.account)), each.copied);
    }
}

TEST_F(Cloud, WhoGaveWayAndThenPlayedForLongerIsLoadedAtTheNextStart) {
    load();
    saveElsewhere("Ada", 500, 10);
    for (float points = 700; points < 720; ++points) {
        saveWithPoints(points);
        wait();
        ASSERT_TRUE(player.holds("object mcsavenotice"));
    }
    restart();
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(progress.vorlpts[0], 719);
    EXPECT_FALSE(player.holds("object mcsavenotice"));
}

TEST_F(Cloud, WhatEarlierVersionsLeftGoesOnLoading) {
    load();
    wait();
    progress.vorlpts[0] = 500;
    const std::string stored = "7/3/2026\n09:05\0"s + Save::live.bytes(), version = Account::fingerprint(stored);
    const std::string unsent = "cloudsave.unsent-" + GameServices::client().storeId();
    // What waited here named the version on which it builds, if any, and later its play time too.
    const std::pair<int, std::string> cases[]{{500, ""}, {600, version}, {700, version + " 500 "}, {800, " 900 "}};
    for (const auto& [points, origin] : cases) {
        const std::string newer = kept();
        for (const std::string& file : {newer, newer + ".previous"}) Files::remove(file);
        ASSERT_TRUE(Files::write(slot, stored));
        progress.vorlpts[0] = static_cast<float>(points);
        if (!origin.empty()) {
            ASSERT_TRUE(Files::write(unsent, "7/3/2026\n09:10\0"s + origin + '\0' + Save::live.bytes()));
        }
        restart();
        EXPECT_EQ(load(), "yesdata");
        EXPECT_EQ(progress.vorlpts[0], points);
        EXPECT_FALSE(Files::exists(unsent));
    }
}

TEST_F(Cloud, OfADamagedSaveThatWaitsTheOneBeforeItIsReadAndALossIsSaid) {
    load();
    saveWithPoints(500);
    wait();
    const auto waitWithPoints = [this](float points) {
        LocalServices::conduct.failing = {Call::commit};
        for (const float each : {points - 10, points}) saveWithPoints(each);
        wait();
        LocalServices::conduct = {};
        return kept();
    };
    for (float points = 700; points < 1000; points += 20) {
        const std::string file = waitWithPoints(points);
        std::string flipped = *Files::read(file);
        flipped[flipped.size() * static_cast<size_t>(points - 700) / 300] ^= 1;
        Files::write(file, flipped);
        restart();
        EXPECT_EQ(load(), "yesdata");
        EXPECT_EQ(progress.vorlpts[0], points - 10);
        EXPECT_FALSE(player.holds("object mcsavenotice"));
    }
    const std::string file = waitWithPoints(2000);
    for (const std::string& each : {file, file + ".previous"}) Files::write(each, "rubbish");
    restart();
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(progress.vorlpts[0], 970);
    EXPECT_TRUE(player.holds("object mcsavenotice"));
}

TEST_F(Cloud, ASaveThatDiffersOnlyInItsTimeIsNotSent) {
    load();
    saveWithPoints(500);
    wait();
    const auto sent = Files::read(slot);
    Clock::fix(Date{2026, 3, 7, 9, 30});
    splashscript::savegame();
    wait();
    EXPECT_EQ(Files::read(slot), sent);
    saveWithPoints(600);
    wait();
    EXPECT_NE(Files::read(slot), sent);
}

TEST_F(Cloud, OfAStrangersDescriptionOnlyTheDateIsShown) {
    ASSERT_TRUE(Files::createFolder("shared/Ada"));
    for (const auto& [written, shown] :
         {std::pair{"7/3/2026\n09:20<size=900>"s + std::string(1 << 15, 'x'), "7/3/2026\n09:20"},
          {"<color=red>now", ""}}) {
        ASSERT_TRUE(Files::write(slot, written + '\0' + Save::live.bytes()));
        EXPECT_EQ(load(), "yesdata");
        EXPECT_EQ(cloud.androidlamamaen, shown);
        splashscript::savegame();
        wait();
        EXPECT_EQ(cloud.androidlamamaen, shown);
    }
}

TEST_F(Cloud, AGameThatHasSeenManyDevicesGoesOnBeingSaved) {
    Account::Slot crowded{{.description = "7/3/2026\n09:20", .playTime = 5000}, Save::live.bytes()};
    for (int device = 0; device < 1500; ++device) crowded.game.devices["device" + std::to_string(device)] = device;
    ASSERT_TRUE(Files::createFolder("shared/Ada") && Files::write(slot, crowded.written()));
    EXPECT_EQ(load(), "yesdata");
    saveWithPoints(700);
    wait();
    restart();
    EXPECT_EQ(load(), "yesdata");
    EXPECT_EQ(progress.vorlpts[0], 700);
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
    EXPECT_EQ(copyIn("Ada"), "");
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
    for (const auto& [file, word] : {std::pair{slot, "errorload"}, {kept(), "cantaccess"}}) {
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
    EXPECT_FALSE(splashscript::addsecret(43, 1));  // that one is not reached yet
    EXPECT_EQ(progress.vorlsecretprogress[3], 7);
    EXPECT_THROW(splashscript::addsecret(53, 1), Missing);
    wait();
    EXPECT_EQ(Files::read(achievements), "secret4 100\n");
}

}  // namespace
}  // namespace state
