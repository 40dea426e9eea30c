#pragma once

#include "engine/engine.h"

namespace battle {

// A line that stretches to the object it follows. When that is gone, its state 1 takes over.
class fireballlinescript : public Component {
public:
    FIELD(float, widthawal, 1);  // its length at scale 1
    PART(objtofollow);

    void gotimer();

private:
    void linetimer();
    Routine linewait;
};

}  // namespace battle
