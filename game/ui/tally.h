#pragma once

#include "engine/engine.h"

#include "game/ui/rewards.h"

namespace ui {

// The counting on the score page: mutation points, the experience bar, then the prizes of quests, coins and potions.
// It replays what Rewards has already credited, from the level that the vorl had before.
class Tally : public Room {
public:
    FIELD(float, templvl, 0);  // what the bar shows
    FIELD(float, tempexp, 0);
    float ptsnumberper = 0;  // battle points still to count, later the prizes' mutation points
    float pointsBefore = 0;  // mutation points that the vorl had when the battle began

    void open();
    void goloadpts(std::function<void()> then);

private:
    void countPoints();
    void cekifquestdone();
    void showPrize(int ke, int mcke);
    void countBonus();
    void finish();
    void addMutationPoints(float points);
    void barStep();
    void moveBar(float share);
    Experience shown() const { return {templvl, tempexp}; }
    bool full() const { return pointsBefore + mutationPoints > Rewards::mostPoints; }

    NEEDED_PART(txtmutationpts);
    NEEDED_PART(txtlevel);
    NEEDED_PART(mcexpbar);
    NEEDED_PART(mclvlup);
    PARTS(mcquestprizelist);
    float mutationPoints = 0, expbonus = 0;
    Routine expbarwait;
    std::function<void()> whenDone;
};

}  // namespace ui
