#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// A short-lived, drifting source of glowing dust. It starts by itself.
class dustlightinggeneratorscript : public Component {
public:
    float spdx = 0, spdy = 0, selama = 0;

private:
    void start() override;
    void step();
    int particletime = 1;
};

}  // namespace battle
