#pragma once

#include "engine/engine.h"

namespace frontend {

// The picture behind the main menu: it scrolls down to a burning street, and meteors shake it.
class Title : public Room {
public:
    FIELD(float, meteorbigcd, 1.75f);  // seconds until the next meteor
    FIELD(int, meteorbigphase, 0);     // 1 while one falls

    void begin(std::function<void()> arrived);
    void meteorbigdone();

private:
    bool scroll();  // false at its end
    void breathe();
    void burn();
    void meteorStep();
    void dropMeteor();
    void shake();
    void goshake();
    void leaveDust();

    NEEDED_PART(mcmainmenumader);
    NEEDED_PART(mcmainmenubg);
    NEEDED_PART(mcmainmenupoint);
    NEEDED_PART(mcmainmenufireballpoint);
    PARTS(mcburningflarelist);
    NEEDED_PART(mcmeteorbig);
    NEEDED_PART(mcmeteorbigmader);
    NEEDED_PART(mcmainmenuyellowlineshaking);
    float hold = 1;
    float posstatic = 0;  // the height at which the shaking holder rests
    float screenshakey = 0, screenshaketime = 0;
};

}  // namespace frontend
