#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The sky above the den, where skill points buy the vorl's five skills.
// Purchases count at once; they are saved when the player leaves the sky or the game.
class SkillSky : public DenRoom {
public:
    int skillselected = 0;

    static bool unlocked(int ke);  // by the level of the vorl being played

    void begin();
    void loadskills();
    void hideskills();
    void openFromButton(int ke);
    void upgradethisskill();
    void closeskilldesc();

private:
    void loadskillspts();
    void drawButton(int ke);
    void loadthisskill(int ke);
    void offerNextLevel(int ke);
    void addSegment(int level);
    void sendOrbs();

    NEEDED_PART(btnskillstoidle);
    PARTS(btnskilllist);
    NEEDED_PART(mcskillpts);
    NEEDED_PART(txtskillpts);
    NEEDED_PART(mcskilldesc);
    NEEDED_PART(mcskilldescthumb);
    NEEDED_PART(txtskillname);
    NEEDED_PART(txtskillcost);
    NEEDED_PART(txtskillneeds);
    NEEDED_PART(txtskilldesc);
    NEEDED_PART(txtskillmax);
    NEEDED_PART(mcskillbar);
    NEEDED_PART(btnskillupgrade);
    NEEDED_PART(txtskillcostpts);
    NEEDED_PART(btnskillupgradecancel);
    NEEDED_PART(mcfxlvlup);
    List<std::string> skillname, skillmax;
    List<Obj> mclvlupbarlist;  // the segments bought since the detail was opened
    Routine skillwait, skilllvluporbwait;
};

}  // namespace den
