#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Supplies the lands of an endless run. It has no generator yet, so such a run walks on bare roads.
class Endless : public Room {
public:
    void recreateworld() {}
};

}  // namespace battle
