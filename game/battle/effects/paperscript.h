#pragma once

#include "engine/engine.h"

namespace battle {

// A sheet of paper that sinks from a broken building to the foot of the screen, pause or not.
class paperscript : public Component {
public:
    FIELD(float, spdx, 0);
    FIELD(float, spdy, 0);  // the fall of a step

private:
    void start() override;
};

}  // namespace battle
