#include "game/ui/transition.h"

#include "tests/ui/menus.h"

namespace {

using Transitions = tests::Menus;
using ui::Transition;

TEST_F(Transitions, TheFirstDestinationHoldsAndClicksChangeNothingMore) {
    openSelection();
    handover.vorlused = 4;
    Transition::leave("main menu");
    Transition::leave("vorl selection");
    player.play("click btnselectvorl\nuntil scene \"main menu\" 2");
    EXPECT_EQ(handover.vorlused, 4);
    EXPECT_EQ(Sound::timesPlayed(123), 1);
    EXPECT_FALSE(Transition::leaving());
}

TEST_F(Transitions, BorrowedStatsAreTakenBack) {
    const struct {
        bool borrowed, finished, kept;
        float level, points, tutorialDone;
    } cases[]{
        {false, false, false, 50, 9, 1},  // an ordinary stage
        {true, false, true, 30, 777, 1},  // a finished vorl replays its tutorial
        {true, false, false, 1, 0, 0},    // lost at the first try; the copy before counts only once
        {true, true, false, 1, 0, 1},
    };
    for (const auto& one : cases) {
        openSelection();
        player.play("set vorllevel[0] 30\nset vorlpts[0] 777\nset vorldonetutorial[0] 1");
        if (one.kept) Transition::keepVorl();
        player.play("set vorllevel[0] 50\nset vorlpts[0] 9");
        handover.resetstatyea = one.borrowed;
        handover.donetutorialyea = one.finished;
        player.play("click btnselectmainmenu\nuntil scene \"main menu\" 2");
        EXPECT_EQ(progress.vorllevel[0], one.level);
        EXPECT_EQ(progress.vorlpts[0], one.points);
        EXPECT_EQ(progress.vorldonetutorial[0], one.tutorialDone);
        EXPECT_FALSE(handover.resetstatyea || handover.donetutorialyea);
    }
}

}  // namespace
