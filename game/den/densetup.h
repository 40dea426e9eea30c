#pragma once

#include "game/den/upgradescript.h"

namespace den {

// Coming home: puts the vorl's progress in order, opens the scene on the idle view, and saves.
class DenSetup : public DenRoom {
public:
    void run();

private:
    PART(mcdummymouse);
};

}  // namespace den
