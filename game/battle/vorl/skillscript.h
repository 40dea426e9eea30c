#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// A skill's button on the bar: counts its cooldown down, shows its cost, and rings a skill that still runs.
class skillscript : public Component {
public:
    FIELD(int, ke, 0);
    NEEDED_PART(mcthumb);
    NEEDED_PART(mccanvas1);
    NEEDED_PART(mccanvas2);
    NEEDED_PART(txtcd);
    NEEDED_PART(txtcost);
    NEEDED_PART(txtresource);
    NEEDED_PART(mccd);
    NEEDED_PART(mcshade);
    float cd = 0, cdtemp = 0;  // seconds left, and of a whole cooldown
    int cost = 0;
    bool halt = false;

    static std::string resourceName();  // what the vorl calls its rage

    void showThumb() const;  // anew whenever the bar has been hidden
    void preactivatenow() { cd = cdtemp; }
    void activatenow();
    void goready();
    void activatecircle(int skille);
    float mintacdskill() const;

private:
    void enabled() override;
    void showSeconds();
    void countDown();
    void turnRing();

    int tipeskill = 0;
    float tempduration = 0;
    Routine skillwait, cicrlewait;
};

}  // namespace battle
