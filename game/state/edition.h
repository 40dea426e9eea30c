#pragma once

#include "engine/engine.h"

namespace state {

// Which edition of the game this is: on every platform the one with game services, saving to the
// preference store, without store or partner features.
struct Edition {
    bool androidver = true;                               // sign-in, achievements, leaderboards, cloud save
    bool iosver = false;                                  // the other phone platform's services
    bool steamver = false, galaxyver = false;             // the desktop stores
    bool lumvikversion = false, lumvikactivated = false;  // the partner's lighting
    int savegamemethod = 1;                               // 1 the preference store, 0 the save files
    bool mobiletest = false;                              // behaves as on a phone
    bool seasontwoenabled = true, seasonthreeenabled = true;
    std::string versionnumber = "v.1.9.83.";

    List<std::string> androidleaderboardstring{"highscorestage1", "highscorestage2", "highscorestage3",
                                               "highscorestage4", "highscorestage5", "highscorestage6"};
    List<std::string> leaderboardstring{"highscorestage1", "highscorestage2", "highscorestage3", "highscorestage4",
                                        "highscorestage5", "highscorestage6", "highscorenew1",   "highscorenew2",
                                        "highscorenew3",   "highscorenew4"};

    bool onPhone() const { return Application::isMobile() || mobiletest; }
};

}  // namespace state
