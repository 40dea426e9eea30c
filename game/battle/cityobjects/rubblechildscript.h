#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The touch of a rubble piece (on the piece or on a part of it), or of a drop that splashes on its lane.
class rubblechildscript : public Component {
public:
    FIELD(int, dotoroad, 1);  // lane 1 to 3
    int cansound = -1;        // 1: its first touch is heard

private:
    void enabled() override;
    void entered(Object& other) override;
};

}  // namespace battle
