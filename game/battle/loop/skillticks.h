#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The share of skills and passives that the battle tick carries out step by step.
class SkillTicks : public Room {
public:
    bool powerupbeamenabled = false;
    FIELD(float, powerupbeampercennow, 0);

    // Steps of the tick; each tests its own condition.
    void channel();
    void chargeBeam();

    void dischargeBeam();  // a shot has used the charge

private:
    void chargeSparkles();
    void beamSpark();

    float vorlwaitsound = 0, vorlchargesparkle = 0;
    float powerupbeamjeda = 0, powerupbeammaxtime = 0, powerupbeamparticletime = 0;
};

}  // namespace battle
