#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Points, the combo bar and its phases. What the phases do to the sky is RageSky's business.
class Score : public Room {
public:
    static constexpr std::array<int, 11> vorlptsgoal{1000,  3000,  6000,  10000, 14000, 18000,
                                                     23000, 28000, 32000, 37000, 45000};

    FIELD(float, vorlpts, 0);
    FIELD(int, vorlptsphase, 0);
    FIELD(float, vorlptsforbar, 0);
    FIELD(bool, ptsmax, false);  // the last phase's bar is full and stays so
    Routine ragereductionwait;

    void tambaipts(int yaitu);
    void updateptsbar();
    void updatevorlptstext(float yaitu);
    void ragereductiontimer();  // starts the drain and keeps its handle
    bool announcing() const { return mcragetitle->activeSelf(); }

private:
    void ragebargerak(int yaitu);
    void countUp();
    void growBar();
    void drain();
    void promote();
    void createragertitle();
    float goal() const { return vorlptsgoal[vorlptsphase]; }

    NEEDED_PART(mcptsbar);
    NEEDED_PART(mcptsbarbg);
    NEEDED_PART(txtpts);
    NEEDED_PART(txtcombomultiplier);
    NEEDED_PART(mcragetitle);
    NEEDED_PART(txtragetitle);
    NEEDED_PART(mcfxragelevelup);

    int vorlptsontext = 0, vorlptsgeraktime = 0, vorlptsgerakper = 0;
    int vorlptsbargeraktime = 0;
    float vorlptsbargerakper = 0;
    bool rageonmove = false;
    bool phaseLost = false;  // the drain has lowered the phase: its full bar waits for a gain
    int titled = 0;          // the phase last announced; one that is only lost for a moment is not announced again
    Routine ptswait, ragebarwait;
};

}  // namespace battle
