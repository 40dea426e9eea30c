/*
 * Checks how a baby in the den is fed, cleaned and petted, and what each of these pays. A test
 * writes the needs into the save on the title, enters the den, acts with clicks or pointer strokes
 * and lets game time run. It then compares the saved progress with exact numbers and counts the
 * meat and piles in the scene. One long test runs for each of the nine vorls, while the others
 * take vorl 0 through single edge cases.
 */
#include "game/state/secrets.h"
#include "tests/den/inden.h"

#include <set>

namespace {

struct Baby : tests::InDen {
    // Even moves go 0.2 to the side and odd ones back to the middle, so each move really shifts
    // the pointer. The button is released at the end, which lets the next stroke start afresh.
    void stroke(int moves) {
        const Vec3 belly = shown("btnvorlhappy").position();
        pointAt(belly);
        mouse(true);
        for (int move = 0; move < moves; ++move) pointAt(belly + Vec3{move % 2 ? 0.f : 0.2f, 0});
        mouse(false);
    }
    void cleanAll() {
        while (player.canClick("mctamapoop")) player.click("mctamapoop");
        player.run(1);
    }
};

struct EachBaby : Baby, testing::WithParamInterface<int> {};

TEST_P(EachBaby, NeglectedPaysInFullForMealsCleaningAndPetting) {
    const int vorl = GetParam();
    // Vorls 1, 4 and 7 play on a 4:3 display, which covers that shape without a further run.
    if (vorl % 3 == 1) player.play("display 1024 768");
    enter(as(vorl, {{"vorlhungrylevel", 0},
                    {"vorlhappinesslevel", 0},
                    {"vorlpooplevel", 0},
                    {"vorlpoopamount", 1},
                    {"vorlmeatowned", 5},
                    {"vorlpts", 100}}));
    // The reference follows the live points. After the restart below, progress is indexed again
    // instead.
    const float& points = progress.vorlpts[vorl];
    for (int meal = 0; meal < 5; ++meal) player.click("btntamafeed");
    EXPECT_FALSE(player.canClick("btntamafeed"));
    // Five meals of 40 fill the hunger level from 0 to 200.
    ASSERT_TRUE(player.until([&] { return progress.vorlhungrylevel[vorl] == 200; }, 40));
    // Each meal pays 500: 100 + 5 * 500 = 2600.
    EXPECT_EQ(points, 2600);
    EXPECT_EQ(words("txtmeat"), "0");

    player.run(20);
    EXPECT_EQ(progress.vorlpooplevel[vorl], 55);
    EXPECT_EQ(count("mctamapoop"), 4);
    cleanAll();
    // Four piles at 500 each: 2600 + 2000 = 4600.
    EXPECT_EQ(points, 4600);
    EXPECT_FALSE(state::splashscript::secrets.complete(19));

    // Three strokes pay 750 each, the fourth only 375 and the fifth nothing, as the happiness is
    // full by then. The popup comes with the first alone.
    for (const float total : {5350, 6100, 6850, 7225, 7225}) {
        stroke(130);
        EXPECT_EQ(count("mcpopupui(copy)") > 0, total == 5350);
        player.run(4);
        EXPECT_EQ(points, total);
    }
    player.play("restart\nscene \"main menu\"");
    EXPECT_EQ(progress.vorlpts[vorl], 7225);
}

INSTANTIATE_TEST_SUITE_P(, EachBaby, testing::Range(0, 9));

TEST_F(Baby, BitesWhereTheMeatIs) {
    // Five pieces already lie on the floor, so the one still owned cannot be placed until the
    // first is eaten.
    enter(as(0, {{"vorlhungrylevel", 0}, {"vorlmeatplaced", 5}, {"vorlmeatowned", 1}, {"vorlpts", 1}}));
    const float mouth = shown("mcvorlbaby").toWorld({1.8f, 0}).x;
    for (int meal = 1; meal <= 5; ++meal) {
        EXPECT_EQ(player.canClick("btntamafeed"), meal > 1) << meal;  // the floor holds five
        // Meat in a state above 1 is being eaten and has to be at the mouth, within 0.01.
        for (const Obj& meat : Object::findAll("mctamameat(copy)"))
            EXPECT_TRUE(meat->state() <= 1 || std::abs(meat->x() - mouth) < 0.01f) << meal;
        ASSERT_TRUE(player.until([&] { return progress.vorlhungrylevel[0] == meal * 40; }, 5));
        player.run(1);
    }
}

TEST_F(Baby, MeatThatItDoesNotWantOutlastsABattle) {
    // At 200 the baby is full, so the two pieces placed stay on the floor and one of the three
    // remains in store.
    enter(as(0, {{"vorlhungrylevel", 200}, {"vorlmeatowned", 3}, {"vorlpts", 1}, {"vorldonetutorial", 1}}));
    for (const char* button : {"btntamafeed", "btntamafeed", "btncities"}) press(button);
    player.play("run 2\nclick btncity1\nrun 0.3\nclick btncitygo\nuntil scene ingame 5\nscene upgrade\nrun 1");
    EXPECT_EQ(count("mctamameat(copy)"), 2);
    EXPECT_EQ(words("txtmeat"), "1");
}

TEST_F(Baby, NeedsFallByTheSecondAndCatchUpAfterAnyAbsence) {
    enter(as(0, {{"vorlhungrylevel", 110}, {"vorlhappinesslevel", 55}, {"vorlpts", 1}}));
    EXPECT_EQ(shown("mcuitamabaloon").state(), 0);
    // The needs fall in steps of ten minutes, hunger by 15 and happiness by 10; 610 seconds hold
    // exactly one step.
    player.run(610);
    EXPECT_EQ(progress.vorlhungrylevel[0], 95);
    EXPECT_EQ(progress.vorlhappinesslevel[0], 45);

    Clock::fix(Date{2027, 1, 1, 9, 5});
    enter("");
    // 300 days of 24 * 6 steps at 15 each take off 648000. The level is not held at zero but goes
    // down to -647905.
    EXPECT_EQ(progress.vorlhungrylevel[0], 95 - 300 * 24 * 6 * 15);
    std::set<int> symbols;
    // Six looks a second apart catch the balloon changing between its two symbols.
    for (int second = 0; second < 6; ++second, player.run(1)) symbols.insert(shown("mcuitamabaloonsymbol").state());
    EXPECT_EQ(symbols.size(), 2);
}

TEST_F(Baby, AfterManyPettingsPilesStillComeFourSecondsApart) {
    enter(as(0, {{"vorlpts", 1}, {"vorlpoopamount", 0}}));
    for (int petting = 0; petting < 20; ++petting, player.run(1.2f)) stroke(5);
    progress.vorlpooplevel[0] = 1000;
    // Twelve seconds at one pile every four make three, however many strokes came before.
    player.run(12);
    EXPECT_EQ(count("mctamapoop"), 3);
}

TEST_F(Baby, ClosingTheWindowUnderTheBroomPaysForTheCleaning) {
    enter(as(0, {{"vorlpts", 1}, {"vorlpoopamount", 2}}));
    player.play("click mctamapoop\nclick mctamapoop");
    // No time runs between the clicks and the quit, so the 2 * 500 points must be paid without
    // waiting for the broom.
    World::quit();
    player.play("restart\nrun 0.1\nexpect vorlpts[0] = 1001");
}

TEST_F(Baby, ARestingFingerDoesNotPetButTheButtonDoes) {
    enter(as(0, {{"vorlpts", 1}, {"vorlhappinesslevel", 0}}));
    pointAt(shown("btnvorlhappy").position());
    mouse(true);
    player.play("run 3\nexpect happybarmeter = 5\nrelease");
    for (int tap = 0; tap < 14; ++tap) player.play("click btntamapet\nrun 0.05");
    EXPECT_EQ(progress.vorlhappinesslevel[0], 30);
    // Petting pays 25 for each point of happiness: 1 + 30 * 25 = 751.
    EXPECT_EQ(progress.vorlpts[0], 751);
}

TEST_F(Baby, OfCountlessPilesFiftyAreLaidAndTheRestWait) {
    enter(as(0, {{"vorlpts", 1}, {"vorlpoopamount", 2'000'000'000}}));
    EXPECT_EQ(count("mctamapoop"), 50);
    // The saved number drops by one with the click, although only fifty piles exist as objects.
    player.click("mctamapoop");
    EXPECT_EQ(progress.vorlpoopamount[0], 1'999'999'999);
}

}  // namespace
