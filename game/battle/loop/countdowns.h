#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The vorl's timers in the battle tick: regeneration, buffs and armours that run out, meat that drifts, thunder.
// Durations are seconds, -1 when off.
class Countdowns : public Room {
public:
    FIELD(int, onstomped, -1);  // 1 squashed, 0 growing back
    float stompeddpsduration = -1;
    FIELD(float, vorlbaloontime, -1);
    int deathringtime = 0;
    float thundertime = 0;  // until the next clap
    float hpregentimetemp = 1, rageregentimetemp = 1;

    static bool expires(float& duration);  // one step of the tick; nothing runs out during a cut-scene

    // Steps of the tick, in its order; each tests its own condition.
    void speedTrail();
    void squash();
    void deathRings();
    void restRubble();
    void balloon();
    void regenerateRage();
    void regenerateHealth();
    void driftMeat();

    void thunder();  // not one of them: whatever brings a storm calls it, and two storms clap twice as often

private:
    float rageregentime = 1, hpregentime = 1;
    float speedupfxtime = 0, deathcircletime = 0;
};

}  // namespace battle
