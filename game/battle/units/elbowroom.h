#pragma once

#include "engine/engine.h"

namespace battle {

class humanscript;

// Fighters and flying machines on one spot are drawn fanned out round the oldest of them. Who is alone is drawn
// where he is. The trodden lie side by side. Looks only, worked out for each picture.
class elbowroom : public Component {
public:
    float aside() const { return shift.x; }  // woundscript adds its flinch

private:
    void picture() override;
    Vec2 wantedShift() const;
    Vec2 amongFighters(const humanscript& self) const;
    Vec2 amongMachines() const;
    Vec2 offTheFace(const humanscript& self) const;

    Vec2 shift;
    long drawnAt = 0;  // the logic frame
    bool lies = false;
};

}  // namespace battle
