#pragma once

#include "engine/engine.h"

namespace battle {

// What the god's hands report. The god does not fight yet.
struct Boss6 {
    static void godhanddone() {}
};

}  // namespace battle
