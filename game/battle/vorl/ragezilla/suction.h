#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The pull into the vorl's mouth: who is taken, the wind that shows it, and what each mouthful gives.
class Suction : public Component {
public:
    FIELD(int, humanwaittobesucked, 0);
    FIELD(int, suckhumaneaten, 0);
    FIELD(float, vorlsuckbonusdamage, 0);  // share added to attacks and skills while the buff lasts
    float vorlsuckbonusdamagebufftime = 0;

    float buffed(float damage) const { return damage + damage * vorlsuckbonusdamage; }
    void inhale(int capacity);
    void mesuckdone();  // a pulled human has reached the mouth
    void burnOff();     // a step of the buff

private:
    float sparktime = 0;
    int unhorse(Object& mount, int capacity);
    void pull(Object& human);
    bool blow(int sebanyak);
};

}  // namespace battle
