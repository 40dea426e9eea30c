#pragma once

#include "engine/engine.h"

namespace frontend {

// The video panel. What is chosen on it counts only once it is applied; on a phone there is only the quality, at once.
class VideoOptions : public Room {
public:
    void settheresolutionindex();  // takes over the stored settings
    void preloadoptionvideo();
    void autoadjust();
    void customadjust();
    void nextratio();
    void nextresolution();
    void nextfullscreen();
    void nextquality();
    void applyvideo();
    void showresetresolutionwarning();
    void restartok();
    void showQuality();
    void close() { mcoptionsetting->hide(); }

private:
    static constexpr int automatic = -1;

    void loadoptionvideo();
    void redrawOrFindWindow();
    bool recheckfullscreenlimitation(int res) const;
    int nextSize() const;

    NEEDED_PART(mcoptionsetting);
    NEEDED_PART(btnautoadjust);
    NEEDED_PART(btncustomresolution);
    NEEDED_PART(btnnextratio);
    NEEDED_PART(btnnextresolution);
    NEEDED_PART(btnnextfullscreen);
    NEEDED_PART(txtratio);
    NEEDED_PART(txtresolution);
    NEEDED_PART(txtfullscreen);
    NEEDED_PART(txtquality);
    NEEDED_PART(txtqualitymobile);
    NEEDED_PART(txtscreenstat);
    NEEDED_PART(mcresetresolutionwarning);
    int ratioindex = automatic, resolutionindex = 0, fullscreenindex = 1, qualityindex = 0;
};

}  // namespace frontend
