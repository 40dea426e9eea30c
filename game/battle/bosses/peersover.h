#pragma once

#include "engine/engine.h"

namespace battle {

// A part of a boss that is drawn higher while the vorl stands before it, and would hide it; and lower where the
// screen's top would.
class peersover : public Component {
public:
    FIELD(float, most, 1);
    FIELD(float, least, 0);
    FIELD(float, height, 3.5f);  // of the boss over its place; it stays below the screen's top

    float wantedRise() const;

private:
    void picture() override;

    long drawnAt = 0;
};

}  // namespace battle
