#pragma once

#include "engine/engine.h"

namespace battle {

// A shield over a building. None is raised yet.
class shieldingscript : public Component {
public:
    int bangunanno = 0;  // the `buildingno` of what it covers
};

}  // namespace battle
