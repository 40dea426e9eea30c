#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The bubbles that a baby blows, and those that rise through Azurath's flooded lab.
class Bubbles : public DenRoom {
public:
    void begin();
    void gobubble();

private:
    void bubbletimer();
    void createbubble();
    void createWaterBubble();

    NEEDED_PART(mcbgpositionbot);
    int bubbleamount = 0;
    Routine bubblewait;
};

}  // namespace den
