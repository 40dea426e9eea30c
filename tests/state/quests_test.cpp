#include <set>

#include "game/state/belongings.h"
#include "game/state/edition.h"
#include "game/state/quests.h"
#include "game/state/texts.h"
#include "tests/state/startedgame.h"

namespace state {
namespace {

class QuestDraw : public StartedGame {
protected:
    // Every quest that 1,000 seeds deal into the vorl's empty slots, but for the fallback.
    std::set<int> dealt(int vorl) {
        std::set<int> numbers;
        for (int seed = 0; seed < 1000; ++seed) {
            Random::seed(seed);
            List<List<int>>& slots = progress.vorlquestnumba[vorl];
            slots.assign(3, {-1, -1, -1, -1});
            splashscript::createnewquest(vorl);
            std::set<int> inThisDeal;
            for (const List<int>& slot : slots) {
                const List<int>& quest = splashscript::quests.questnumbaminmax[slot[0]];
                EXPECT_TRUE(slot[0] == 0 || inThisDeal.insert(slot[0]).second);
                EXPECT_TRUE(slot[1] >= quest[0] && slot[1] <= quest[1] && slot[3] == slot[1] &&
                            (slot[2] == 0 || slot[2] == 1));
            }
            numbers.merge(inThisDeal);
        }
        return numbers;
    }

    static std::set<int> firstCityAnd(std::initializer_list<std::pair<int, int>> spans) {
        std::set<int> numbers{1, 2, 9, 10, 11, 13, 19};
        for (const auto& [first, last] : spans)
            for (int number = first; number <= last; ++number) numbers.insert(number);
        return numbers;
    }
};

TEST_F(QuestDraw, DealsWhatLevelAndCityAllow) {
    EXPECT_EQ(dealt(0), firstCityAnd({}));
    progress.vorllevel[0] = 5;
    EXPECT_EQ(dealt(0), firstCityAnd({{7, 8}}));
    progress.vorllevel[0] = 10;  // Fireball opens
    EXPECT_EQ(dealt(0), firstCityAnd({{7, 8}, {15, 18}}));
    progress.vorllevel[2] = 5;
    EXPECT_EQ(dealt(2), firstCityAnd({{33, 35}}));
    progress.vorllevel[2] = 10;  // Eruption opens, and Boomerang five levels on
    EXPECT_EQ(dealt(2), firstCityAnd({{33, 36}}));
    progress.vorllevel[3] = 50;
    progress.vorlcityreached[3] = 5;
    EXPECT_EQ(dealt(3), firstCityAnd({{43, 57}, {108, 126}}));
    splashscript::edition.seasonthreeenabled = false;
    EXPECT_EQ(dealt(3), firstCityAnd({{43, 57}, {108, 117}}));
}

TEST_F(QuestDraw, ReplacesOnlyFinishedQuestsAndNeverByThemselves) {
    for (int round = 0; round < 50; ++round) {
        progress.vorlquestnumba[0] = {{1, 3, 0, 5}, {9, -2, 1, 6}, {2, 1, 0, 5}};
        splashscript::createnewquest(0);
        EXPECT_EQ(progress.vorlquestnumba[0][0], (List<int>{1, 3, 0, 5}));
        EXPECT_EQ(progress.vorlquestnumba[0][2], (List<int>{2, 1, 0, 5}));
        EXPECT_TRUE((List<int>{0, 10, 11, 13, 19}).contains(progress.vorlquestnumba[0][1][0]));
    }
}

TEST_F(QuestDraw, ARowShowsCountPrizeAndBar) {
    const Obj words = splashscript::belongings.txtlog, prizeName = Object::find("txtratio");
    Object &prize = Object::create("prize"), &bar = Object::create("bar");
    const auto shown = [&](List<int> slot) {
        progress.vorlquestnumba[0][1] = slot;
        splashscript::setthisquestdetail(words, prizeName, prize, 1, bar);
        return words->label().text();
    };
    Texts& texts = splashscript::texts;
    texts.questdesc[9] = texts.questdesc[14] = "Get X!";

    EXPECT_EQ(shown({9, 2, 1, 8}), "Get <color=yellow>2</color>!");
    EXPECT_EQ(bar.scale().x, 0.75f);
    EXPECT_EQ(prize.state(), 1);
    EXPECT_EQ(prizeName->label().text(), texts.getinterfacetext(74));
    EXPECT_EQ(shown({9, -30, 0, 8}), "Get <color=yellow>0</color>!");
    EXPECT_EQ(bar.scale().x, 1);
    EXPECT_EQ(shown({14, 3, 0, 3}), "Get <color=yellow>" + texts.ragetitlelist[3] + "</color>!");
    EXPECT_EQ(shown({-1, -1, -1, -1}), "");
}

}  // namespace
}  // namespace state
