#pragma once

#include "engine/engine.h"

namespace battle {

// A tear in space. It hurts anew every second until its time is up, then closes.
class holeinspacescript : public Component {
public:
    NEEDED_PART(mc1);  // its look

    void goholeinspace(float duration);

private:
    void step();
    void pulse();

    float holeinspaceduration = 0, holeinspacetick = 0;
};

}  // namespace battle
