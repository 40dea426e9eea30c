#pragma once

#include "engine/engine.h"

namespace battle {

// Fighters who stand or hover on one spot are drawn fanned out round the oldest of them. Who is alone is drawn
// where he is. Looks only, worked out for each picture.
class elbowroom : public Component {
private:
    void picture() override;
    Vec2 wantedShift() const;

    long drawnAt = 0;  // the logic frame
};

}  // namespace battle
