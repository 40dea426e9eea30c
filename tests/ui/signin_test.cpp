#include "engine/services/account.h"
#include "engine/services/localservices.h"
#include "game/state/cloudsave.h"
#include "game/state/saverecord.h"
#include "game/state/texts.h"
#include "tests/ui/menus.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

namespace {

namespace fs = std::filesystem;
using namespace std::string_literals;
using state::splashscript;
using Call = LocalServices::Call;

struct Services : tests::Menus {
    const fs::path home = Files::folder(), shared = home / "shared";
    const fs::path sticks = "/dev/shm/vorl-" + std::to_string(getpid());  // not on the machines' own disk
    const Folder ada{shared / "Ada"};

    // Starts the game anew on one of several machines, and goes to the title.
    void start(const std::string& machine, int level = 0) {
        Files::setFolder(home / machine);
        player.restart();
        player.step();
        if (level > 0) player.play("set vorllevel[0] " + numText(level) + "\nsave");
        player.play("scene \"main menu\"\nuntil object mctitle 3");
    }
    std::string outcome() {
        player.play("until object btngooglecloudokay 9\nrun 0.3");
        const std::string said = words("txtlog");
        player.play("click btngooglecloudokay\nexpect object btnstartgame");
        return said;
    }
    void share() { player.play("account shared Ada"); }
    static void signIn(const std::string& name) {
        GameServices::reset();
        LocalServices::player = name;
        GameServices::client().signIn({});
    }
    float playUntilLevel(int level) {
        player.play("choose 0\nplay scene upgrade 600\nplay vorllevel[0] >= " + numText(level) + " 3000");
        World::quit();
        return progress.vorlpts[0];
    }
    // As a program does that keeps two folders alike: the newer of each file goes over.
    static void makeAlike(const fs::path& one, const fs::path& other) {
        constexpr auto newer = fs::copy_options::recursive | fs::copy_options::update_existing;
        fs::copy(one, other, newer);
        fs::copy(other, one, newer);
    }
    static void putBack(const fs::path& yesterday, const fs::path& folder) {
        fs::remove_all(folder);
        fs::copy(yesterday, folder, fs::copy_options::recursive);
    }
    void startWith(const fs::path& folder, const std::string& machine, int level = 0) {
        LocalServices::sharedFolder = folder;
        start(machine, level);
        outcome();
    }
    // The game as it stands goes on in another process, until it is told to run this story and to close.
    std::function<void()> leaveOpen(const std::string& story) {
        int gate[2];
        if (pipe(gate) != 0) throw std::runtime_error("no pipe");
        const pid_t game = fork();
        if (game == 0) {
            close(gate[1]);
            char none = 0;
            while (read(gate[0], &none, 1) > 0) continue;
            [&]() noexcept { player.play(story); }();
            World::quit();
            _exit(0);
        }
        close(gate[0]);
        return [=] {
            close(gate[1]);
            int status = -1;
            waitpid(game, &status, 0);
            EXPECT_EQ(status, 0);
        };
    }
    void press(const std::string& button) { player.play("run 0.3\nclick " + button + "\nrun 0.1"); }
    static std::string text(int number) { return splashscript::getinterfacetext(number); }
    void TearDown() override {
        LocalServices::conduct = {};
        fs::remove_all(sticks);
    }
};

TEST_F(Services, WithoutAFolderTheSignInIsUnseenAndItsSheetsOutlastARestart) {
    start("one", 20);
    player.play("expect object btnstartgame\nexpect no object txtlog\nrun 0.1\nexpect androidlogined = 1");
    for (int secret = 0; secret < 7; ++secret) splashscript::addsecret(secret, 1000);
    GameServices::client().reportScore("highscorestage2", 16777217);
    World::quit();

    start("one");
    press("btnmainmenuoptions");
    player.play("expect vorllevel[0] = 20\nexpect androidsaveoncloud = 0\nexpect no object btnswitchsaves");
    shown("btnresetgame").call("showachievements");
    press("btnsheetnext");
    EXPECT_EQ(words("txtwords"), splashscript::texts.vorlsecretnamelist[6]);
    EXPECT_FALSE(player.canClick("btnresetgame"));
    press("btnsheetback");
    shown("btnresetgame").call("showleaderboards");
    player.run(0.3f);
    const Object& rows = shown("mcrows");
    EXPECT_EQ(rows.part("row1")->part("txtscore")->label().text(), "-");
    EXPECT_EQ(rows.part("row2")->part("txtscore")->label().text(), "16777217");
}

TEST_F(Services, ProgressAndSettingsTravelToAnotherMachineWhoseOwnSaveStays) {
    share();
    start("one", 20);
    EXPECT_EQ(outcome(), text(536));
    player.play("expect vorllevel[0] = 20\nset vorllanguageselected 4\nset vorlvolbgm 30");
    World::quit();

    start("two", 3);
    EXPECT_EQ(outcome(), "Fertig!");
    player.play("expect vorllevel[0] = 20");
    EXPECT_FLOAT_EQ(shown("soundbgm").sound().volume, 0.3f);
    for (const char* button : {"btnmainmenuoptions", "btnswitchsaves", "btnsavelocal"}) press(button);
    player.play("expect vorllevel[0] = 3\nexpect androidsaveoncloud = 0");
    EXPECT_EQ(words("txtcloudlastsave"), "Last saved\n7/3/2026\n09:05");
    press("btnsavecloud");
    outcome();
    player.play("expect vorllevel[0] = 20\nscene \"main menu\"\nuntil object btnstartgame 3");

    start("three");
    outcome();
    for (const char* button : {"btnmainmenuoptions", "btnswitchsaves"}) press(button);
    EXPECT_EQ(words("txtlocallastsave"), "-");
}

TEST_F(Services, NoFailureChangesTheSlotAndEachEndsInItsMessage) {
    share();
    start("one", 20);
    outcome();
    const std::string good = *ada.read("vorlsave.slot");
    const auto waitThen = [this](float seconds, bool cancel) {
        return [=, this] {
            player.run(seconds);
            if (cancel) return player.click("btngooglecloudcancel");
            World::quit();
        };
    };
    struct Case {
        std::string what;
        std::optional<Call> failing;
        std::optional<std::string> slot;
        std::function<void()> meanwhile = {};
    };
    List<Case> cases{{"sign-in", Call::signIn, good},
                     {"open", Call::open, good},
                     {"read", Call::read, good},
                     {"cut short", {}, good.substr(0, good.size() / 2)},
                     {"emptied", {}, ""},
                     {"no folder", {}, good}};
    for (const float seconds : {0.5f, 1.5f, 2.5f})
        for (const auto& slot : {std::optional(good), std::optional<std::string>()}) {
            cases.add({"cancel", {}, slot, waitThen(seconds, true)});
            cases.add({"close", {}, slot, waitThen(seconds, false)});
        }
    for (const Case& each : cases) {
        fs::remove(ada.root / "vorlsave.slot");
        if (each.slot) ada.write("vorlsave.slot", *each.slot);
        LocalServices::conduct = {};
        if (each.failing) LocalServices::conduct.failing = {*each.failing};
        if (each.meanwhile) LocalServices::conduct.answerFrames = framesOf(1);
        LocalServices::sharedFolder = each.what == "no folder" ? home / "missing" : shared;
        fs::remove_all(home / "two");  // it would remember the slot
        start("two", 3);
        if (each.meanwhile) each.meanwhile();
        if (each.what != "close") {
            EXPECT_EQ(outcome(), text(535)) << each.what;
            player.play("run 3\nsave\nrun 3\nexpect vorllevel[0] = 3");
        }
        EXPECT_EQ(ada.read("vorlsave.slot"), each.slot) << each.what;
    }
    EXPECT_FALSE(fs::exists(home / "missing"));
}

TEST_F(Services, ACancelInAnyFrameLeavesTheLocalSaveAsItWas) {
    share();
    start("one", 3);
    outcome();
    LocalServices::conduct.answerFrames = 30;
    for (int frames = 85; frames < 92; ++frames) {
        start("two", 20);
        player.step(frames);
        if (player.canClick("btngooglecloudcancel")) player.click("btngooglecloudcancel");
        const bool loaded = outcome() == text(536);
        EXPECT_EQ(progress.vorllevel[0], loaded ? 3 : 20) << frames;
        World::quit();
        player.play("restart\nexpect vorllevel[0] = 20");
    }
}

TEST_F(Services, AGameForgottenAtItsTitleCostsNoEvening) {
    share();
    start("one", 1);
    outcome();
    for (const auto& [change, level] : {std::pair{"", 3}, {"set vorlvolbgm 30", 6}}) {
        start("two");
        outcome();
        const auto close = leaveOpen(change);
        start("one");
        outcome();
        const float points = playUntilLevel(level);
        close();
        start("three");
        outcome();
        EXPECT_EQ(progress.vorlpts[0], points) << change;
        EXPECT_GE(progress.vorllevel[0], level) << change;
    }
}

TEST_F(Services, AnEveningWithoutNetworkOutweighsAGameThatWasOnlyOpened) {
    share();
    start("one", 1);
    outcome();
    for (const auto& [change, level] : {std::pair{"", 3}, {"set vorlvolbgm 30", 6}}) {
        start("one");
        outcome();
        fs::rename(shared, home / "away");
        const float points = playUntilLevel(level);
        fs::rename(home / "away", shared);
        start("two");
        outcome();
        player.play(change);
        World::quit();
        for (const char* machine : {"one", "two"}) {
            start(machine);
            outcome();
            EXPECT_EQ(progress.vorlpts[0], points) << machine << change;
        }
    }
}

TEST_F(Services, AnEveningOutlivesTheFolderThatItWasSavedTo) {
    const fs::path copy = home / "copy", yesterday = home / "yesterday", away = home / "away";
    struct Accident {
        const char* what;
        std::function<float()> evening;  // gives its points
        std::string gaveWay = {};        // the machine that is told so
        fs::path folderOfTwo = {};       // when it has one of its own
    };
    const Accident accidents[]{
        {"a short look at a copy of the folder, which was newer",
         [&] {
             const float points = playUntilLevel(3);
             startWith(copy, "two");
             player.play("set vorlvolbgm 30");
             World::quit();
             makeAlike(shared, copy);
             return points;
         },
         "two", copy},
        {"yesterday's folder, put back",
         [&] {
             const float points = playUntilLevel(3);
             putBack(yesterday, shared);
             return points;
         }},
        {"the same under an open game, which closes before another starts",
         [&] {
             player.play(
                 "choose 0\nplay scene upgrade 600\nplay vorllevel[0] >= 3 3000\nscene \"main menu\"\nsave\nrun 1");
             putBack(yesterday, shared);
             World::quit();
             const float points = progress.vorlpts[0];
             startWith(shared, "three");
             EXPECT_EQ(progress.vorlpts[0], points);
             return points;
         }},
        {"a disk that is away, and comes back elsewhere",
         [&] {
             fs::rename(shared, away);
             const float points = playUntilLevel(3);
             LocalServices::sharedFolder = away;
             return points;
         }},
        {"a first evening while the disk is away, in its mount point",
         [&] {
             World::quit();
             fs::rename(shared, away);
             fs::create_directory(shared);
             startWith(shared, "two");
             const float points = playUntilLevel(3);
             putBack(away, shared);
             startWith(shared, "two");
             World::quit();
             return points;
         },
         "one"},
    };
    for (const Accident& each : accidents) {
        SCOPED_TRACE(each.what);
        for (const auto& folder : fs::directory_iterator(home)) fs::remove_all(folder);
        fs::create_directory(shared);
        LocalServices::player = "Ada";
        startWith(shared, "one", 1);
        World::quit();
        for (const fs::path& other : {copy, yesterday}) putBack(shared, other);
        startWith(shared, "one");
        const float points = each.evening();
        for (const std::string machine : {"one", "two"}) {
            const bool other = machine == "two" && !each.folderOfTwo.empty();
            if (other) makeAlike(shared, copy);
            startWith(other ? each.folderOfTwo : LocalServices::sharedFolder, machine);
            EXPECT_EQ(progress.vorlpts[0], points) << machine;
            EXPECT_GE(progress.vorllevel[0], 3) << machine;
            EXPECT_EQ(player.holds("object mcsavenotice"), machine == each.gaveWay) << machine;
            World::quit();
        }
    }
}

TEST_F(Services, TwoPlayersOfOneNameStayApart) {
    const fs::path stick = sticks / "place";
    const auto levelOn = [this](const char* name) {
        const Account::Slot slot = *Account(sticks / name / "Ada", "Ada").slot("vorlsave");
        return state::SaveRecord::read(slot.bytes)->vorllevel[0];
    };
    LocalServices::player = "Ada";
    for (const auto& [name, level] : {std::pair{"first", 5}, {"second", 9}}) {
        fs::create_directories(sticks / name);
        startWith(sticks / name, name, level);
        World::quit();
    }
    for (const bool onePlace : {true, false}) {
        for (int rounds = 0; rounds < 2; ++rounds)
            for (const auto& [name, level] : {std::pair{"first", 5}, {"second", 9}}) {
                if (onePlace) fs::rename(sticks / name, stick);
                startWith(onePlace ? stick : sticks / name, "guest");
                EXPECT_EQ(progress.vorllevel[0], level);
                if (level == 5)
                    for (int volume = 0; volume < 9; ++volume)
                        player.play("set vorlvolbgm " + numText(volume) + "\nsave\nrun 0.1");
                World::quit();
                if (onePlace) fs::rename(stick, sticks / name);
            }
        EXPECT_EQ(levelOn("first"), 5);
        EXPECT_EQ(levelOn("second"), 9);
    }
}

TEST_F(Services, AnEveningOutweighsTheFirstOneOfAMachineThatTheFolderHadNotReached) {
    share();
    start("one", 5);
    outcome();
    World::quit();
    start("two");
    outcome();
    for (int level = 6; level < 12; ++level) player.play("set vorllevel[0] " + numText(level) + "\nsave\nrun 0.1");
    World::quit();
    fs::remove_all(ada.root);
    start("three", 2);
    outcome();
    World::quit();
    start("two");
    outcome();
    EXPECT_EQ(progress.vorllevel[0], 11);
}

TEST_F(Services, AStickThatComesFromAnotherPlayerKeepsItsGame) {
    const fs::path place = sticks / "place";
    LocalServices::player = "Ada";
    for (const auto& [machine, level] : {std::pair{"one", 9}, {"two", 5}}) {
        fs::create_directories(place);
        startWith(place, machine, level);
        for (int volume = 0; volume < level; ++volume)
            player.play("set vorlvolbgm " + numText(volume) + "\nsave\nrun 0.1");
        World::quit();
        fs::rename(place, sticks / machine);
    }
    fs::rename(sticks / "two", place);
    startWith(place, "one");
    EXPECT_EQ(progress.vorllevel[0], 5);
}

TEST_F(Services, ACopiedDataFolderBecomesADeviceOfItsOwn) {
    share();
    start("one", 5);
    outcome();
    World::quit();
    fs::copy(home / "one", home / "two", fs::copy_options::recursive);
    int level = 5;
    for (const char* machine : {"one", "two", "one", "two", "one", "two"}) {
        start(machine);
        outcome();
        EXPECT_EQ(progress.vorllevel[0], level);
        player.play("set vorllevel[0] " + numText(++level) + "\nsave\nrun 0.1");
        World::quit();
    }
    EXPECT_EQ(
        std::ranges::count_if(fs::directory_iterator(ada.root),
                              [](const fs::path& file) { return file.string().find("replaced") != std::string::npos; }),
        1);
}

TEST_F(Services, AnEveningGoesOnWhereTheSharedFolderIsEmptyOrAway) {
    share();
    start("one", 1);
    outcome();
    fs::rename(shared, home / "away");
    fs::create_directory(shared);  // where it was mounted
    const float points = playUntilLevel(3);
    for (const bool withAccount : {false, true}) {
        fs::remove_all(ada.root);
        if (withAccount) fs::create_directory(ada.root);
        start("one");
        EXPECT_EQ(outcome(), text(536));
        EXPECT_EQ(progress.vorlpts[0], points);
        World::quit();
    }

    fs::remove_all(shared);
    fs::rename(home / "away", shared);
    for (const char* machine : {"one", "two"}) {
        start(machine);
        outcome();
        EXPECT_EQ(progress.vorlpts[0], points) << machine;
    }
}

TEST_F(Services, OfADamagedOrMissingSlotTheOneBeforeItIsRead) {
    share();
    start("one", 20);
    outcome();
    player.play("set vorllevel[0] 21\nsave\nrun 0.1");
    const std::string good = *ada.read("vorlsave.slot");
    std::string flipped = good;
    flipped[good.size() / 2] ^= 1;
    int damaged = 0;
    for (const std::optional<std::string>& bytes :
         {std::optional(""s), {good.substr(0, 20)}, {good.substr(0, good.size() / 2)}, {flipped}, {}}) {
        if (bytes) ada.write("vorlsave.slot", *bytes);
        else fs::remove(ada.root / "vorlsave.slot");  // as where a copy of the folder was interrupted
        fs::remove_all(home / "two");                 // it would know a newer one
        start("two");
        EXPECT_EQ(outcome(), text(536));
        player.play("expect vorllevel[0] = 20\nset vorllevel[0] 22\nsave\nrun 0.1\nset vorllevel[0] 20\nsave\nrun 0.1");
        if (bytes && !bytes->empty()) {
            EXPECT_EQ(ada.read("vorlsave.damaged" + numText(++damaged)), bytes);
        }
        player.play("set vorllevel[0] 21\nsave\nrun 0.1");
    }
}

TEST_F(Services, NothingIsReadThroughALink) {
    share();
    start("one", 20);
    outcome();
    std::ofstream(home / "private") << "password 1234\n";
    for (const char* file : {"vorlsave.slot", "vorlsave.previous", "scores.txt", "achievements.txt"}) {
        fs::remove(ada.root / file);
        fs::create_symlink(home / "private", ada.root / file);
    }
    splashscript::addsecret(3, 1000);
    GameServices::client().reportScore("board", 7);
    player.play("set vorllevel[0] 21\nsave\nrun 0.1");
    for (const auto& file : fs::directory_iterator(ada.root)) {
        if (file.is_symlink()) continue;
        EXPECT_EQ(ada.read(file.path().filename().string())->find("1234"), std::string::npos) << file;
    }
}

TEST_F(Services, ABadLineCostsNoOtherScore) {
    signIn("Ada");
    GameServices::finish();
    const Folder own{home / "services"};
    ASSERT_TRUE(own.write("scores.txt", "board1 5\nhalf a li\nboard2 6\n"));
    GameServices::client().reportScore("board3", 7);
    GameServices::finish();
    EXPECT_EQ(own.read("scores.txt"), "board1 5\nboard2 6\nboard3 7\n");
}

TEST_F(Services, FramesGoOnWhileAnotherGameHoldsTheLock) {
    share();
    start("one", 20);
    outcome();
    GameServices::punctual = false;
    const int lock = open((ada.root / "lock").c_str(), O_RDWR);
    ASSERT_EQ(flock(lock, LOCK_EX), 0);
    splashscript::addsecret(3, 1000);
    player.play("set vorllevel[0] 21\nsave\nrun 0.05");
    EXPECT_FALSE(ada.exists("achievements.txt"));
    close(lock);
    World::quit();
    GameServices::punctual = true;
    EXPECT_TRUE(ada.exists("achievements.txt"));
    start("two");
    outcome();
    player.play("expect vorllevel[0] = 21");
}

TEST_F(Services, AnAppliedWindowOutlastsARestartAndFillsADisplayThatIsTooSmall) {
    player.play("display 1920 1080\naccount shared Ada");
    start("one");
    outcome();
    for (const char* button : {"btnmainmenuoptions", "btnmainmenuoptionsetting", "btncustomadjust", "btnnextratio",
                               "btnnextratio", "btnnextfullscreen", "btnmainmenusettingapply"})
        press(button);
    for (const auto& [machine, display] : {std::pair{"one", 1920}, {"two", 1024}}) {
        Screen::setDisplay(display, 768);
        start(machine);
        outcome();
        EXPECT_EQ(Screen::width(), 1280) << machine;
        EXPECT_EQ(Screen::fullScreen(), display < 1280) << machine;
    }
}

TEST_F(Services, ABoardRanksAllAccountsAndStrangeNamesStayInsideTheFolder) {
    share();
    std::ofstream(home / "precious") << "kept";
    fs::create_directories(shared / "Eve");
    fs::create_symlink(home / "precious", shared / "Eve/scores.txt.new");
    const std::pair<std::string, int> accounts[]{{"../x", 50}, {"<color=red>", 40}, {"a b", 30},
                                                 {"Eve", 30},  {"Zed", 10},         {std::string(300, 'n'), 99}};
    for (const auto& [name, score] : accounts) {
        signIn(name);
        GameServices::client().reportScore("board", score);
        GameServices::finish();
    }
    EXPECT_EQ(std::distance(fs::directory_iterator(home), {}), 2);
    EXPECT_EQ(Folder{home}.read("precious"), "kept");

    const std::pair<const char*, const char*> around[]{{"a b", "3Eve 4a b 5Zed "},
                                                       {"Zed", "3Eve 4a b 5Zed "},
                                                       {"Eve", "2(color=red) 3Eve 4a b "},
                                                       {"Nobody", "1../x 2(color=red) 3Eve "}};
    for (const auto& [name, expected] : around) {
        signIn(name);
        std::string rows;
        GameServices::client().loadScores("board", GameServices::PageStart::aroundPlayer, 3, [&](const auto& page) {
            for (const GameServices::Score& score : page.scores)
                GameServices::client().loadNames({score.userId}, [&rows, score](const auto& users) {
                    rows += numText(score.rank) + users.at(0).name + " ";
                });
        });
        GameServices::finish();
        EXPECT_EQ(rows, expected) << name;
    }
}

TEST_F(Services, TwoGamesAtOnceLoseNothing) {
    constexpr int rounds = 200;
    share();
    for (const auto& names : {List<std::string>{"Ada", "Bob"}, {"Cy", "Cy"}}) {
        for (int game = 0; game < 2; ++game) {
            if (fork() != 0) continue;
            signIn(names[game]);
            GameServices::SavedGame own{.name = "save"};
            for (int round = 1; round <= rounds; ++round) {
                own.playTime = static_cast<std::uint64_t>(round);
                GameServices::client().reportScore("board" + numText(game), round);
                GameServices::client().commitSavedGame(own, "", numText(game) + "-" + numText(round),
                                                       [&](GameServices::Status, const auto& saved) { own = saved; });
                GameServices::finish();
            }
            _exit(0);
        }
        while (wait(nullptr) > 0) continue;
        for (int game = 0; game < 2; ++game) {
            const Folder account{shared / names[game]};
            EXPECT_EQ(Account(account.root, names[game]).bests("scores.txt")["board" + numText(game)], rounds);
            int lastSaves = 0;
            for (const auto& file : fs::directory_iterator(account.root))
                lastSaves += account.read(file.path().filename().string())
                                 ->ends_with("\0"s + numText(game) + "-" + numText(rounds));
            EXPECT_EQ(lastSaves, 1) << names[game];
        }
    }
    EXPECT_FALSE(ada.exists("save.replaced1"));
}

}  // namespace
