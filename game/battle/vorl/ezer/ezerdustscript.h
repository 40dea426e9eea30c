#pragma once

#include "engine/engine.h"

namespace battle {

// A mote around its parent that fades in, holds, fades out and comes back somewhere else.
class ezerdustscript : public Component {
public:
    void gorand();

private:
    enum class Phase { fadeIn, hold, fadeOut, restart };
    void enabled() override;
    void step();
    Phase phase = Phase::fadeIn;
    float spdappear = 0;  // alpha a step while it fades, seconds while it holds
};

}  // namespace battle
