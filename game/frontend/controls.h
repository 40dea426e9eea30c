#pragma once

#include "engine/engine.h"

namespace frontend {

// The choice between mouse and gamepad, the list of each one's bindings, and the title's badge of the mode.
class Controls : public Room {
public:
    void showcontrollersetting();
    void selectMode(int mode);
    void showEditor();  // of the mode in use
    void restoreDefaults();
    void loadgamepadmousespd();
    void loadcontrollersummary(bool shown);
    void close();

private:
    void markPadButtons();

    NEEDED_PART(mccontrollersetting);
    NEEDED_PART(mccontrollersettingicon1);
    NEEDED_PART(txtbtnmousekeyboard);
    NEEDED_PART(btnmousekeyboard);
    NEEDED_PART(btngamepad);
    NEEDED_PART(btnmousekeyboardedit);
    NEEDED_PART(btngamepadedit);
    NEEDED_PART(mckeyboardmapping);
    NEEDED_PART(mcgamepadmapping);
    PARTS(mckeyboardrows);
    PARTS(mcgamepadrows);
    PARTS(mcgamepadbtnlist);  // each has the name of its button
    NEEDED_PART(mcmousespd);
    NEEDED_PART(mcmousespdbar);
    NEEDED_PART(txtmousespd);
    NEEDED_PART(mccontrollierinfosummarysymbol);
};

}  // namespace frontend
