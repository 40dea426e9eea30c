#pragma once

#include "engine/engine.h"

namespace battle {

class humanscript;

// Fighters on one spot are drawn fanned out round the oldest of them, and flying machines give way to each other. Who
// is alone is drawn where he is. The trodden lie side by side. Who flies leaves the picture for a boss's
// entrance. Looks only, worked out for each picture.
class elbowroom : public Component {
public:
    float aside() const { return seen.x; }  // woundscript adds its flinch

private:
    void picture() override;
    Vec2 wantedShift() const;
    Vec2 amongFighters(const humanscript& self) const;
    Vec2 amongMachines() const;
    Vec2 offTheFace(Vec2 middle) const;
    void makeWayForABoss(long frames);

    Vec2 shift, seen;
    float climbed = 0;
    long drawnAt = 0;  // the logic frame
    bool lies = false;
};

}  // namespace battle
