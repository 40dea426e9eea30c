#pragma once

#include "engine/engine.h"

namespace state {

// The steps from the start of the program to a loaded game with its window and cursor.
// When one fails it says which, and the program ends without saving anything.
class Startup : public Room {
public:
    void run();
    static bool failed();

    NEEDED_PART(txtloglocal);
    NEEDED_PART(txtratio);
    NEEDED_PART(mcseasonbadges);
    NEEDED_PART(mcseasontwoenabledlocal);
    NEEDED_PART(mcseasonthreeenabledlocal);
    FIELD(Template, mccursor);
    FIELD(Template, buttonsmalloverriderlocal);
    FIELD(Template, buttonbigoverriderlocal);
    FIELD(Template, buttonbigredoverriderlocal);
    FIELD(Template, mcsteamconnector);  // the desktop stores' editions only
    FIELD(Template, mcgalaxyconnector);

private:
    void takeBelongings();
    void connectStores();
    void showBadges();
    void measureDisplay();
};

}  // namespace state
