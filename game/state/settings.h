#pragma once

#include "engine/engine.h"

namespace state {

// What a player has chosen in the options, and what follows from it for the screen.
// The fields that begin with "vorl" are saved.
struct Settings {
    float vorlvolbgm = 0, vorlvolsfx = 0;  // 0 to 100
    int vorllanguageselected = 0;
    int vorlcontrollermode = 0;                     // 0 mouse and keyboard or touch, 1 gamepad
    List<List<std::string>> vorlcontrollermapping;  // by mode: ten key names, empty when unbound
    int vorlmousespd = 0;
    List<int> vorlresolutionratio;       // {w, h}; a first entry of -1 means automatic
    List<int> vorlresolutionresolution;  // {width, height}
    int vorlresolutionquality = 0;       // an index into particledelayerquality
    int vorlresolutionfullscreen = 0;
    List<int> vorlautoattackbool, vorlautoattackbool2;  // by vorl

    // The display choice in force; loading a save in the middle of a run leaves it alone.
    List<int> savedresolution, savedratio;
    int savedfullscreen = 0;

    List<int> defaultres;  // the display's own size
    float aspecte = 0;
    std::string ratioe;  // "5:4", "3:2", "16:10", "16:9", "5:3", "4:3", or empty
};

}  // namespace state
