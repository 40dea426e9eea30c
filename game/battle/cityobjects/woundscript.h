#pragma once

#include "engine/engine.h"

namespace battle {

// How a destructible shows that it is hurt: it flashes and flinches under a blow, and a house cracks and
// leans as its hit points go. It is given one by its first blow. Looks only, worked out for each picture.
class woundscript : public Component {
public:
    static woundscript& of(Object& destructible);
    void struck(bool byClaw);

private:
    void picture() override;
    void showCracks(float hurt);

    long struckAt = -1000;  // the logic frame
    float weight = 0;
    int cracks = 0;
};

}  // namespace battle
