#pragma once

#include "game/battle/effects/hitflash.h"

namespace battle {

// How a destructible shows that it is hurt: it flashes and flinches under a blow, and a house cracks and
// leans as its hit points go. It is given one by its first blow. Looks only, worked out for each picture.
class woundscript : public Component {
public:
    static woundscript& of(Object& destructible);
    void struck(bool byClaw);

private:
    void picture() override;
    void showCracks(const Object* overlay);

    HitFlash flash;
    long struckAt = -1000;        // the logic frame
    float weight = 0, glare = 0;  // of the flinch and of the flash
    float hurt = 0;               // the lost share of its hit points, as far as it is shown
    std::pair<int, int> shown;    // cracks and marks
};

}  // namespace battle
