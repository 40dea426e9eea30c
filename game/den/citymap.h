#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The map to the right of the den, where the next battle is chosen. The shared state learns the
// checkpoint at once and the stage only on leaving; nothing here saves.
class CityMap : public DenRoom {
public:
    int cityselected = 0;            // the stage in the detail
    int citycheckpointselected = 0;  // for the pumpkin stage its level

    void begin();
    void loadcities();
    void hidecities();
    void loadthiscity(int ke);
    void nextcheckpoint(int ke) { chooseCheckpoint(citycheckpointselected + ke); }
    void cancelcity();
    void citygo();
    void endlessgo() { leaveFor("endless"); }

private:
    void drawButton(int ke);
    void chooseCheckpoint(int checkpoint);
    int lastCheckpoint() const;
    void leaveFor(const std::string& scene);

    NEEDED_PART(btncitiestoidle);
    PARTS(btncitylist);
    NEEDED_PART(mccitydesc);
    NEEDED_PART(mccitythumb);
    NEEDED_PART(txtcitytitle);
    NEEDED_PART(mcstartplate);
    NEEDED_PART(mcstartflag);
    NEEDED_PART(txtcitystart);
    NEEDED_PART(btncitycheckpointnext);
    NEEDED_PART(btncitycheckpointprev);
    NEEDED_PART(btncitygo);
    NEEDED_PART(btncitycancel);
    NEEDED_PART(btnendless);
    NEEDED_PART(mccityghost);
    NEEDED_PART(mcpumpkinkeyinfo);
    NEEDED_PART(txtpumpkinkey1);
    NEEDED_PART(btnpumpkininfo);
    List<std::string> cityname;
    Routine citywait;
};

}  // namespace den
