#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The skill clock: counts down the pose that holds the vorl and every timed skill, and ends them.
// Durations are seconds, -1 when off, unless they begin at 0.
class Holds : public Room {
public:
    FIELD(float, vorlwaittomove, -1);
    FIELD(int, vorlwaitskillno, -1);  // the slot whose pose holds the vorl
    FIELD(float, shieldrageselama, -1);

    float dementedhiveduration = -1, invisibleduration = -1;

    static constexpr float ticker = 0.1f;
    static bool wearsOff(float& duration);  // one pass of the clock; true, and off, when that was its last

    void skillsolotimer();      // starts the clock
    void vorlbalikindefault();  // ends whatever the vorl is doing with a skill, without the end steps
    void stopvorlaudiosource();
    float poseLeft(int slot) const;           // -1 unless that slot holds the vorl
    void enterPose(int slot, float seconds);  // the vorl stands until it runs out
    void walkOn();                            // after a pose: the vorl walks and notices anew what stands in its way

private:
    void pass();
    void vorlwaittomovedone();
    Routine skillsolowait;
};

}  // namespace battle
