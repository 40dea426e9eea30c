#pragma once

#include "engine/engine.h"

namespace battle {

// What the fall of a boss's parts sets off. The train does not fight yet.
struct Boss2 {
    static void determinerandomweakpoint() {}
    static void boss2forwarddecider() {}
    static void cekallturretdone() {}
};

}  // namespace battle
