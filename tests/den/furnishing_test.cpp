// The shop of decorations, the quest board and the stats.
#include "game/den/prices.h"
#include "game/state/quests.h"
#include "game/state/texts.h"
#include "tests/den/inden.h"
#include "tests/support/smallbattle.h"

#include <numeric>

namespace {

using state::splashscript;

// The helpers read the den as it is drawn, so the tests compare the objects on screen with the
// saved progress.
struct Furnishing : tests::InDen {
    // The object's number is one above the vorl's, so vorl 0 is looked up as mcvorldecor1(copy).
    // Items are its children and pieces their children, and only pieces whose own active flag is
    // set are counted.
    static int piecesShown(int vorl) {
        int pieces = 0;
        for (const Obj& item : shown(("mcvorldecor" + numText(vorl + 1) + "(copy)").c_str()).children())
            for (const Obj& piece : item->children()) pieces += piece->active();
        return pieces;
    }
    // Every value is followed by a space, the last one too, so the strings compared with this must
    // end in a space.
    static std::string stats() {
        std::string values;
        for (const Obj& row : shown("mcstatlist").children()) values += row->part("txtvalue")->label().text() + " ";
        return values;
    }
};

TEST_F(Furnishing, EachPurchaseShowsOneMorePieceUntilAllIsBought) {
    // One sum per vorl, in points. It has to pay for everything on sale and leave exactly 0, so a
    // changed price needs a changed total here.
    const int totals[]{104000, 71000, 87000, 68000, 99000, 90500, 98000, 97000, 84000};
    for (int vorl = 0; vorl < 9; ++vorl) {
        enter(as(vorl, {{"vorlpts", 1}}));
        progress.vorlpts[vorl] = static_cast<float>(totals[vorl]);
        press("btntamadecor");
        int bought = 0;
        // The comma expression turns the page only when the next button can be clicked and then
        // yields true, so the last page is still bought empty before the loop ends.
        for (bool more = true; more; more = player.canClick("btnnextdecor") && (press("btnnextdecor"), true))
            for (int cell = 0; cell < 6; ++cell)
                for (const std::string button = "btnbuydecor" + numText(cell); player.canClick(button);) {
                    player.click(button);
                    // The count rises inside the assertion, so each click has to show exactly one
                    // more piece at once, before any time passes.
                    ASSERT_EQ(piecesShown(vorl), ++bought) << vorl;
                }
        EXPECT_EQ(progress.vorlpts[vorl], 0) << vorl;
        const List<int>& levels = den::Prices::all().decoramount[vorl];
        // The sum starts at -12, so the purchases expected are all the levels in the price table
        // less twelve: levels adding up to 62 would mean 50 purchases.
        EXPECT_EQ(bought, std::accumulate(levels.begin(), levels.end(), -12)) << vorl;
        EXPECT_EQ(words("txtdecorpage"), "5/5");
    }
}

TEST_F(Furnishing, APurchaseCountsInTheNextBattleAndNoneIsMadeOnCredit) {
    // The owned counts 99 and -7 lie outside what the shop can sell. They are loaded with the save
    // to see that they neither break the display nor the health in battle.
    enter(as(0, {{"vorlpts", 5999}, {"vorlpoopamount", 1}}) +
          "\nset vorldecorowned[0][0] 99\nset vorldecorowned[0][2] -7");
    for (const char* button : {"btntamadecor", "btnbuydecor1", "btnbuydecor1"}) press(button);
    // With the shop open, neither the pile nor the petting button behind it may take a click, and
    // the points left buy nothing more from the first two cells.
    for (const char* button : {"btnbuydecor0", "btnbuydecor1", "mctamapoop", "btnvorlhappy"})
        EXPECT_FALSE(player.canClick(button)) << button;
    EXPECT_EQ(piecesShown(0), 6);
    const Object& bought = *shown("item1").part("piece1");
    // A new piece is drawn in front of the shop at first. After 1.5 more seconds it must be back
    // on the layer of its item, or it would stay in front of things that belong before it.
    EXPECT_GT(bought.sortingLayer().rank, shown("mcuidecor").sortingLayer().rank) << "no shelf hides it at first";
    player.run(1.5f);
    EXPECT_EQ(bought.sortingLayer(), shown("item1").sortingLayer());
    press("btndecorclose");
    EXPECT_TRUE(player.canClick("mctamapoop"));
    // The battle starts from the progress that the den has just changed, so this covers the way
    // from a purchase to the health of the vorl.
    tests::openBattle(player, 0, 0);
    EXPECT_EQ(player.value("vorlhp"), 1500);
}

TEST_F(Furnishing, ACompletedSecretHasItsBadgeItsTooltipAndItsStickerInEveryDen) {
    // Vorl 1 is included because its stickers start at index 16 of the owned list, while those of
    // the other two start at 15.
    for (const int vorl : {0, 1, 8}) {
        enter(as(vorl, {{"vorlpts", 1}}) + "\nset vorlsecretprogress[15] 1000");
        for (int sticker = 0; sticker < 12; ++sticker)
            EXPECT_EQ(shown("mcdecorsticker").children()[sticker]->active(), sticker == 6);
        // Sticker 6 is index 21 for vorl 0 and 22 for vorl 1. The saved count stays 0 although the
        // sticker shows, so it comes from the secret's progress and not from a purchase.
        EXPECT_EQ(progress.vorldecorowned[vorl][(vorl == 1 ? 16 : 15) + 6], 0);
    }
    player.play("click btnquestoption\nrun 1.5");
    // With four secrets to a page, secret 15 = 3 * 4 + 3 is the fourth on the fourth page, hence
    // three turns and mcsecret4.
    for (const char* button : {"btnsecret", "btnnextsecret", "btnnextsecret", "btnnextsecret"}) press(button);
    const Object& badge = *shown("mcsecret4").part("mc2");
    EXPECT_EQ(badge.state(), 1);
    pointAt(badge.position());
    player.play("run 0.1\nexpect text txt1 \"" + splashscript::getinterfacetext(433) + "\"");

    while (player.canClick("btnnextsecret")) player.click("btnnextsecret");
    EXPECT_EQ(words("txtsecretpage"), "14/14");
    // A slot without a secret is absent on the last page rather than shown empty.
    EXPECT_FALSE(Object::find("mcsecret2"));
    for (const char* button : {"btnclosesecret", "btnsecret"}) press(button);
    EXPECT_EQ(words("txtsecretpage"), "1/14");
}

TEST_F(Furnishing, AFinishedQuestBringsTheBadgeAndOneStamp) {
    enter(as(0, {{"vorlpts", 1}}));
    enter("set vorlquestnumba[0][1][1] 0\nset questcompletedfx[1] 1");
    player.play("expect object mcnewquest\nclick btnquestoption\nrun 1.5");
    // The stamp belongs to the first opening of the board only; the second must show none.
    for (const int stamps : {1, 0}) {
        press("btnquest");
        EXPECT_EQ(count("mcquestcompleted"), stamps);
        press("btnquestcancel");
    }
    player.play("click btnquesttoidle\nrun 1.5\nexpect no object mcnewquest");
}

TEST_F(Furnishing, TheStatsFollowLevelAndMutations) {
    // Only the first entry names std::pair, and the braced ones after it take its type. Each text
    // lists the values in the order of the rows.
    for (const auto& [vorl, expected] : {std::pair{0, "2000 200 0/s 6/s 100 15 "},
                                        {3, "1600 350 25 2 5/s 0% "},
                                        {5, "2400 65 30 340/s 50/s 1/s "}}) {
        visit("btnmutations", as(vorl, {{"vorllevel", 10}, {"vorlexp", 24001}}) + "\nset vorlmutationlvl[3][5] 0");
        press("btnvorlstats");
        EXPECT_EQ(stats(), expected);
        EXPECT_EQ(words("txtvorlstatsexp"), "51%");
        // The open stats must keep clicks from the mutations behind them, and closing must give
        // them back.
        EXPECT_FALSE(player.canClick("btnmutation1"));
        press("btnvorlstatscancel");
        EXPECT_TRUE(player.canClick("btnmutation1"));
    }
    visit("btnmutations", as(0, {{"vorllevel", 50}, {"vorlexp", 0}}));
    press("btnvorlstats");
    EXPECT_EQ(words("txtvorlstatsexp"), "100%") << "nothing is left to gather at the last level";
}

TEST_F(Furnishing, TheLabShowsTheHealthAndRageOfTheBattle) {
    for (int vorl = 0; vorl < 9; ++vorl) {
        std::string mutated = as(vorl, {{"vorlpts", 1}});
        // Raising all eleven mutations brings in each one that changes health or rage, whichever
        // vorl it belongs to.
        for (int mutation = 0; mutation < 11; ++mutation)
            mutated += "\nset vorlmutationlvl[" + numText(vorl) + "][" + numText(mutation) + "] 4";
        visit("btnmutations", mutated);
        press("btnvorlstats");
        // The lab is read before the battle opens, since that leaves the den.
        const std::string shown = stats();
        tests::openBattle(player, 0, vorl);
        // Battle values are fractional and are rounded up before the comparison, so 1999.2 would
        // read 2000. The closing space keeps a rage of 200 from matching 2000.
        const std::string given = numText(ceilwhole(player.value("vorlhptemp"))) + " " +
                                  numText(ceilwhole(player.value("vorlragetemp"))) + " ";
        EXPECT_TRUE(shown.starts_with(given)) << vorl << " has " << given << "in battle, and the lab says " << shown;
    }
}

}  // namespace
