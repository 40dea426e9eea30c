#pragma once

#include "engine/engine.h"

namespace state {

// The sign-in and the saved game of the game services. Outcomes are told by the word
// androidwaitstat, which the main menu sets before it calls, and polls afterwards.
struct CloudSave {
    bool androidlogined = false;
    bool androidsaveoncloud = false;  // saves go to the cloud, and only there
    // "waitgooglecon" ends in androidlogined or "googleconerror";
    // "waitload" ends in "errorload", "nodata", "yesdata" or "cantaccess".
    std::string androidwaitstat;
    std::string androidlamamaen;  // when the cloud's game was saved, as far as we know
    bool firstandroidsavecheck = false;
    bool ioscloudlogined = false;
    std::string savelocalday;                    // "7/3/2026"
    std::string savelocalhour, savelocalminute;  // of the local save, two digits each

    void conngoogle();
    void loadsave();
    void stopWaiting();  // for the shared folder: this device's own copy goes on
    void savesave();

    // Until the account's game is live, what this device has of it says how the player left sound, window and keys.
    void borrowSettings();
    void returnSettings();  // the local save's count again

    // The other phone platform has no cloud client: it never signs in, loads or saves.
    void goconnectcloudonce() {}
    void loadiosdata() {}
    void savetoios() {}
    void CloudOnceInitializeComplete();
};

}  // namespace state
