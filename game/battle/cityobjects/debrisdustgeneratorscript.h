#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// A falling chunk that leaves a trail of dust. It starts by itself once its spawner has set the arc.
class debrisdustgeneratorscript : public Component {
public:
    float spdx = 0, spdy = 0, gravity = 0, selama = 0;

private:
    void start() override;
    void step();
    float dustper = 0;
};

}  // namespace battle
