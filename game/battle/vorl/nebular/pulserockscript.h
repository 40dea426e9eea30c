#pragma once

#include "engine/engine.h"

namespace battle {

// The orbit of one of Nebular's rocks. A rock that can hurt flies far out now and then, and back.
class pulserockscript : public Component {
public:
    NEEDED_PART(mc1);      // the rock; its x is the orbit's radius
    NEEDED_PART(mcstone);  // its picture

    void pulserockgo(int damage);

private:
    enum Phase { rising, circling, leaving, returning };

    void step();
    float nextRadius(float radius);
    void settle();

    Phase pulserockphase = rising;
    float pulserocktime = 0, pulserockshadowtime = 0;
};

}  // namespace battle
