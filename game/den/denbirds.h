#pragma once

#include "game/den/upgradescript.h"

namespace den {

// Two birds that cross the whole backdrop, each followed by another when it has left.
class DenBirds : public DenRoom {
public:
    void begin();

private:
    void loadburdtimer();
    void createburd();

    NEEDED_PART(mccloud);
};

}  // namespace den
