#pragma once

#include "engine/engine.h"

namespace battle {

// A mount that has lost its rider. It runs or flies off to the right; nothing can hurt it.
class horsescript : public Component {
public:
    float spdx = 0, spdy = 0;  // units a step
    Routine horsewait;

    void gohorse();

private:
    void horsetimer();
};

}  // namespace battle
