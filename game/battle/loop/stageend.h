#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Victory, and every way out of the battle. Only a victory is saved here: the rest is the result screen's job.
class StageEnd : public Room {
public:
    NEEDED_PART(mccompleted);
    NEEDED_PART(mcnewstageannouncement);
    NEEDED_PART(newstageannouncementimage);
    NEEDED_PART(txtbtnnewstagename);
    NEEDED_PART(btndonenewstage);
    FIELD(bool, shownextstage, false);

    void stagecompleted();
    void recordVictory();  // its part that lasts: the win and the city that it opens, once
    void saveVictory();    // when the game is left before the result screen
    void donestage();
    void donenewstage();
    void donenewstageclicked();
    void gotransisinow(const std::string& tujuan);  // acts once

    static void creditExperience(float bonus, float& level, float& experience);

private:
    void announceNextCity();
};

}  // namespace battle
