#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Victory, and every way out of the battle. What its points bring is credited and saved by the result screen.
class StageEnd : public Room {
public:
    NEEDED_PART(mccompleted);
    NEEDED_PART(mcnewstageannouncement);
    NEEDED_PART(newstageannouncementimage);
    NEEDED_PART(txtbtnnewstagename);
    NEEDED_PART(btndonenewstage);
    FIELD(bool, shownextstage, false);
    List<List<int>> questsBefore;

    void stagecompleted();
    void recordVictory();  // its part that lasts: the win and the city that it opens, once
    void saveVictory();    // when the battle is left before the result screen
    void closeGame();      // pays a decided battle, else keeps what the way to the main menu keeps
    void reopenQuests();   // those finished in this battle, which only the result pays
    void donestage();
    void donenewstage();
    void donenewstageclicked();
    void gotransisinow(const std::string& tujuan);  // acts once

    static void creditExperience(float bonus, float& level, float& experience);

private:
    bool onTheWayToItsResult = false;

    void payNow();  // as the result screen would
    void creditBonuses();
    void announceNextCity();
};

}  // namespace battle
