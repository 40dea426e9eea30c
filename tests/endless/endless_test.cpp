/*
 * Checks the endless mode: the random blocks it is built from, the rising difficulty of a run, and
 * the lobby with its score boards. Block tests draw many blocks directly and check their limits
 * and odds. Battle tests trample frame by frame and read the state of the running battle. Board
 * tests first report scores under several names, then restart the game and compare the rows shown.
 * The services are shared state, so the restart has to come between the reports and the reading.
 */
#include "engine/drawing/fonts.h"
#include "engine/services/localservices.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/endless/blocks.h"
#include "game/battle/loop/checkpoints.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/pools.h"
#include "tests/support/smallbattle.h"
#include "tests/ui/menus.h"

#include <map>

namespace {

using battle::EndlessBlock;

struct Endless : tests::Menus {
    void press(const std::string& button) { player.play("click " + button + "\nrun 0.1"); }
    // A row gives its place and then its name, so "#7" and "G" become "#7G ". Hidden rows are left
    // out, and an empty board gives an empty string.
    static std::string rows() {
        std::string all;
        for (const Obj& row : shown("mcranklist").children())
            if (row->active()) all += row->part("txt3")->label().text() + row->part("txt2")->label().text() + " ";
        return all;
    }
    // The reset drops the former sign-in, and the name has to be set before signing in, or the
    // score would go to another player. Finishing comes last, before the next report resets the
    // services again.
    static void report(const std::string& name, const std::string& board, long long score) {
        GameServices::reset();
        LocalServices::player = name;
        GameServices::client().signIn({});
        GameServices::client().reportScore(board, score);
        GameServices::finish();
    }
};

TEST_F(Endless, ABlockHasItsShapeAndKeepsItsCaps) {
    // The most of each kind that one group may hold; a kind missing here may have up to ten.
    const std::map<int, int> caps{{0, 10},  {1, 4},  {7, 2},   {13, 10}, {19, 2},
                                  {26, 10}, {27, 5}, {36, 10}, {47, 7},  {53, 7}};
    for (int city = 0; city < 6; ++city)
        for (const int level : {0, 3, 10})
            for (int round = 0; round < 50; ++round) {
                const EndlessBlock block = EndlessBlock::draw(city, level);
                // This has to stop the test on failure, since the lines below index up to 9.
                ASSERT_EQ(block.buildings.size(), 10);
                EXPECT_EQ(block.buildings[9], List<int>{3});
                int helicopters = 0;
                for (int land = 0; land < 9; ++land) {
                    // The first land and the one before the checkpoint's stay empty; lands 1 to 7
                    // hold four buildings each.
                    EXPECT_EQ(block.buildings[land].size(), land == 0 || land == 8 ? 0 : 4);
                    for (const auto& [kind, count] : block.groups[land]) {
                        EXPECT_LE(count, caps.contains(kind) ? caps.at(kind) : 10) << kind;
                        // Kind 2 is added up over all lands, because its limit of one holds for
                        // the whole block and not for a single group.
                        helicopters += kind == 2 ? count : 0;
                    }
                }
                EXPECT_LE(helicopters, 1);
            }
}

TEST_F(Endless, TheFirstCitysOddsAtLevelZero) {
    int stations = 0, towers = 0;
    for (int round = 0; round < 2000; ++round) {
        const EndlessBlock block = EndlessBlock::draw(0, 0);
        // A block counts once here however many of building 1 it has, while the next line counts
        // every building 4 on land 7.
        stations += std::ranges::any_of(block.buildings, [](const List<int>& land) { return land.contains(1); });
        towers += static_cast<int>(std::ranges::count(block.buildings[7], 4));
        for (const int placed : {1, 2, 6}) ASSERT_FALSE(block.buildings[7].contains(placed));
        for (const auto& groups : block.groups)
            for (const auto& [kind, count] : groups) ASSERT_TRUE(kind != 7 || count == 0);
    }
    // 600 of 2000 means odds of 0.3. Chance alone spreads this by about 20, so a margin of 80
    // leaves room for nearly four times that and a fair draw rarely fails.
    EXPECT_NEAR(stations, 600, 80);
    EXPECT_NEAR(towers, 800, 100);
}

TEST_F(Endless, ARunGrowsHarderAtEachCheckpointAndLeadsBackToTheLobby) {
    // The way from the den into an endless battle is walked twice, first with the pointer and then
    // with the pad, each time from a fresh start.
    for (const bool pad : {false, true}) {
        player.play(
            "restart\nscene \"main menu\"\nset vorlcityreached[0] 1\nset vorlpts[0] 1\nset vorldonetutorial[0] 1");
        if (pad) player.usePad();
        player.play("scene upgrade\nrun 1\nclick btncities\nrun 2\nclick btncity1\nrun 0.3\nclick btnendlessgo");
        player.play("until scene endless 5\nrun 1\nclick btngoendless\nuntil scene ingame 5\nexpect endlessmode = 1");
    }
    tests::openBattle(player, 0, 0);
    // Each checkpoint adds 40% of the same base and does not compound: with a base of 300, 1.4
    // gives 420, 1.8 gives 540 and 2.2 gives 660.
    for (const auto& [before, after, hitPoints] :
         {std::tuple{"0%", "40%", 420}, {"40%", "80%", 540}, {"80%", "120%", 660}}) {
        const int level = battle::battle->checkpoints.endlesslevel;
        // The frame limit keeps a run that never reaches the checkpoint from looping forever; the
        // text check after it then fails.
        for (int frame = 0; frame < 30000 && battle::battle->checkpoints.endlesslevel == level; ++frame)
            tests::trample(player);
        EXPECT_EQ(words("txtuibotprogress"), after);
        // The sign still shows the old percentage at 0.3 seconds, the new one after 1.5 more, and
        // is gone 2 seconds later. The text of the running display changes at once.
        player.play("trample 0.3");
        EXPECT_EQ(words("txtdifficultyincreased2"), before);
        player.play("trample 1.5");
        EXPECT_EQ(words("txtdifficultyincreased2"), after);
        EXPECT_EQ(battle::battle->kinds.buildingstat[0][battle::Kinds::hitPoints], hitPoints);
        player.play("trample 2\nexpect no object mcsign");
    }
    const std::string toScore = "until scene result 300\nrun 1\nclick btnnextresult\nrun 2\n";
    player.play(toScore + "click btnretryresult\nuntil scene ingame 5\nrun 1\nexpect text txtuibotprogress \"0%\"");
    // One point of health brings the second run to its end quickly, this time to leave through the
    // lobby instead of trying again.
    player.play("set vorlhp 1\n" + toScore + "click btnnextresult\nuntil scene endless 5");
}

struct EndlessCity : Endless, testing::WithParamInterface<int> {};

TEST_P(EndlessCity, HasNoBossAndTakesNoBuildingFromItsPlace) {
    player.play("set endlessmode 1\nset vorllevel[0] 9999");
    tests::openBattle(player, GetParam(), 0);
    // Starting at 12 tests the late difficulty without playing up to it. The last check wants more
    // than 12, which proves that a checkpoint was passed on the way.
    battle::battle->checkpoints.endlesslevel = 12;
    List<std::pair<Obj, int>> inSight;  // with their numbers, which a second life changes
    for (int frame = 0; frame < 12000; ++frame) {
        tests::trample(player);
        // Buildings are reused from a pool, and a reused one gets a new number. One that was in
        // view a frame ago must keep its number, or it was taken away before the player's eyes;
        // one that no longer exists passes.
        for (const auto& [building, number] : inSight)
            ASSERT_TRUE(!building || building->get<battle::buildingscript>().buildingno == number) << building->name();
        // The list is built anew after the check, so each frame is compared only with the one just
        // before it.
        inSight.clear();
        for (const Obj& building : battle::battle->pools.buildinglist)
            if (building && building->find<battle::buildingscript>() && building->active() &&
                building->x() > Camera::view().left)
                inSight.add({building, building->get<battle::buildingscript>().buildingno});
    }
    player.play("expect cinematicphase == 0\nexpect onbossfight == 0\nexpect endlesslevel > 12");
}

INSTANTIATE_TEST_SUITE_P(, EndlessCity, testing::Range(0, 6));

TEST_F(Endless, TheGodCloudStillComesAfterLand45) {
    player.play("set endlessmode 1\nset vorllevel[0] 9999\nbattle 5 0");
    while (battle::battle->layouts.landCount() < 50) battle::recreateworld();
    // The lands have to be there before the position moves to 46, so the world is extended to at
    // least 50 first.
    battle::battle->lands.vorlpositionland = 46;
    player.play("run 1\nexpect no object mcgodcloud\nuntil object mcgodcloud 60");
}

TEST_F(Endless, TheBoardOpensAroundThePlayerAndShowsOnlyTheLastRequest) {
    player.play("account shared I");
    // The scores run down by one from 16777217, which is 2^24 + 1 and the first whole number a
    // float cannot hold. A score passed through a float would show up in the top row.
    for (int place = 0; place < 14; ++place) report(std::string(1, 'A' + place), "highscorestage1", 16777217 - place);
    report("I", "highscorestage2", 5);
    player.play("restart\nscene \"main menu\"\nuntil object btngooglecloudokay 5\nscene endless\nrun 1");
    EXPECT_EQ(rows(), "#7G #8H #9I #10J #11K ");
    press("btnfirstrow");
    // The first two places carry no number text, which is why only their names appear.
    EXPECT_EQ(rows(), "A B #3C #4D #5E ");
    EXPECT_EQ(shown("mcrank1").part("txt1")->label().text(), "16777217");
    EXPECT_TRUE(shown("mcrank2").part("mc2")->active());
    press("btnnextrow");
    EXPECT_EQ(rows(), "#6F #7G #8H #9I #10J #11K ");

    // With slow services, nine requests for the first board are still under way when the second is
    // opened. Their late answers must not replace its single row.
    player.play("services slow");
    for (int round = 0; round < 3; ++round)
        for (const char* button : {"btnfirstrow", "btnnextrow", "btnprevrow"}) press(button);
    press("btnnextendless");
    // Checked after every frame, so a wrong row that appears only briefly is caught as well. The
    // hook is removed before other boards are opened.
    player.afterFrame = [] { EXPECT_TRUE(rows().empty() || rows() == "I ") << rows(); };
    player.run(4);
    player.afterFrame = {};
    EXPECT_EQ(rows(), "I ");
    player.play("click btnnextendless\nrun 1.5\nexpect object txtnoscores\nclick btnnextendless\nscene upgrade\nrun 3");
}

TEST_F(Endless, AWideNameEndsBeforeTheScoreAndALongOneIsWhole) {
    // This name has 64 characters, just like the row of Ws, so a cut can only depend on the drawn
    // width and not on the length.
    const std::string lengthy = "Maximilian of the Northern Mountains and the Seven Southern Seas";
    player.play("account shared I");
    for (const std::string& name : {std::string(64, 'W'), lengthy}) report(name, "highscorestage1", 5);
    player.play("restart\nscene \"main menu\"\nuntil object btngooglecloudokay 5\nscene endless\nrun 1");
    EXPECT_EQ(shown("mcrank1").part("txt2")->label().text(), lengthy);
    const Label& wide = shown("mcrank2").part("txt2")->label();
    EXPECT_TRUE(wide.text().starts_with("WWWWWWWW") && wide.text().ends_with("...")) << wide.text();
    EXPECT_LE(TextLayout::of(wide).extent.x, wide.box.x);
}

TEST_F(Endless, ABetterRunAppearsOnReturnAndAWorseOneChangesNothing) {
    player.play("scene \"main menu\"\nrun 2\nset vorlcityreached[0] 1");
    player.play("set vorllevel[0] 9\nscene endless\nrun 1");
    int best = 0;
    for (const auto& [seconds, better] : {std::pair{20, true}, {60, true}, {8, false}}) {
        player.play("click btngoendless\nuntil scene ingame 5\ntrample " + numText(seconds));
        player.play("key Escape\nrun 0.4\nclick btnexit\nrun 0.2\nclick btnexitokay\nuntil scene result 3\nrun 1");
        // Makes sure the runs really scored as the table assumes; otherwise the check of the board
        // would prove nothing about a worse run.
        ASSERT_EQ(handover.ptsgained > best, better);
        best = std::max(best, handover.ptsgained);
        player.play("click btnnextresult\nrun 2\nclick btnnextresult\nuntil scene endless 5\nrun 1");
        EXPECT_EQ(shown("mcrank1").part("txt1")->label().text(), numText(best));
    }
}

TEST_F(Endless, SignedOutThereIsNoBoardAndAnUnbeatenCityIsLocked) {
    // The selected city 6 lies past the six cities 0 to 5, and the lobby must fall back to city 0.
    player.play(
        "services off\nscene \"main menu\"\nrun 2\nset cityselected 6\nset vorlcityreached[0] 1\nscene endless\nrun 1");
    player.play("expect cityselected = 0\nexpect no object mcboard\nexpect no object btnonlineleaderboard");
    EXPECT_TRUE(player.canClick("btngoendless"));
    press("btnnextendless");
    EXPECT_FALSE(player.canClick("btngoendless"));
    EXPECT_TRUE(Object::find("txtlocked"));
}

}  // namespace
