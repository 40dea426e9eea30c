#pragma once

#include "engine/engine.h"

namespace frontend {

// What opens over the selection screen: the options, the quit warning and the damage report.
class SelectionPanels : public Room {
public:
    FIELD(int, statsdestroypage, 0);

    void playMusic();
    void loadoption();
    void loadoptionsvolume();
    void showwarning();
    void loadstats();
    void nextstats(int ke);
    void closeoptions();
    bool optionsShown() const { return mcoptionsmenumobile->active() || mcwarning->active(); }

private:
    void showOnly(const Obj& panel);
    void loadstatdestroy();

    NEEDED_PART(soundbgm);
    NEEDED_PART(mcuiblack);
    NEEDED_PART(btnoption);
    NEEDED_PART(btnoptionstat);
    NEEDED_PART(mcoptionsmenumobile);
    NEEDED_PART(mcvolumes);
    NEEDED_PART(mcwarning);
    NEEDED_PART(mcdestroystat);
    PARTS(txtdestroystats1);
    PARTS(txtdestroystats2);
    NEEDED_PART(btnnextstat);
    NEEDED_PART(btnprevstat);
};

}  // namespace frontend
