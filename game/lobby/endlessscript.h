#pragma once

#include "engine/engine.h"

namespace lobby {

class Leaderboard;

// The scene before an endless run: the choice of city, its leaderboard, and the options.
class endlessscript : public Component {
    Rooms rooms;

public:
    endlessscript();

    Leaderboard& board;

    void nextendlesscity();
    void switchversion();
    void goendless();
    void endlessback();

    void loadoption();
    void closeoption();
    void showexitwarning() { showOnly(mcwarning); }
    void loadoptionsvolume();
    void toselection(const std::string& tujuan);

private:
    void start() override;
    void showCity();
    void loadbetatext();
    void leaveFor(const std::string& scene);
    void showOnly(const Obj& panel);
    void bg1timer();

    NEEDED_PART(soundbgm);
    NEEDED_PART(mcweather);
    NEEDED_PART(mccitycard);  // state 1 beside a leaderboard, 0 in its place
    NEEDED_PART(mccitythumb);
    NEEDED_PART(mccitylocked);
    NEEDED_PART(txttitle);
    NEEDED_PART(btnannihilate);
    NEEDED_PART(btnexitendless);
    NEEDED_PART(btnoptions);
    NEEDED_PART(txtbeta);
    NEEDED_PART(txtbetabutton);
    NEEDED_PART(mcuiblack);
    NEEDED_PART(mcpausemadermobile);
    NEEDED_PART(mcpausemobile);
    NEEDED_PART(mcwarning);
    int oldornewleaderboard = 1;  // 1 live, 0 beta; this edition hides the switch
};

}  // namespace lobby
