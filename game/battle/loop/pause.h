#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The pause panel: freezes the battle, shows the map, options and quests, and leads out of the battle.
class Pause : public Room {
public:
    NEEDED_PART(mcpause);
    FIELD(int, optionsindex, 0);  // 0 main, 1 quests, 2 to 4 the warning before den, main menu and quitting
    std::string exitto;

    void preshowoptions();
    void waitForAPad();
    void showoptions();
    void closeoptions();
    void gonextoptions(int ke);
    void loadwarningexit(int ke);
    void cancelwarningexit();
    void confirmexit();
    void loadoptionsvolume();

private:
    bool nothingIsRead() const;
    void showminioptions();
    void showQuests();

    NEEDED_PART(btnresumegame);
    NEEDED_PART(btnexitgame);
    NEEDED_PART(btnexitgamemainmenu);
    NEEDED_PART(btnexitgamebye);
    NEEDED_PART(btnnextoptions);
    NEEDED_PART(btnprevoptions);
    NEEDED_PART(mcautoattackmader);
    NEEDED_PART(mcoptionsvolume);
    NEEDED_PART(mcwarningexit);
    NEEDED_PART(txtbtnwarning);
    PARTS(mcquestslist);
};

}  // namespace battle
