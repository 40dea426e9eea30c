#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Puts the chosen vorl into the street, dressed in its skin, and turns its mutations into the
// values that its weapons and passives start with. A "temp" twin holds a countdown's full period.
class VorlSpawn : public Room {
public:
    float vorlposy = 1.1f;    // above View::ground()
    FIELD(int, paracmax, 0);  // allies that ride on the vorl

    void generatevorl();

private:
    void equipRagezilla();
    void equipAzurath();
    void equipDoomterra();
    void equipVetteris();
    void equipNullisar();
    void equipNebular();
    void equipGoldking();
    void equipAno();
    void equipEzer();
    void addSummonPlaces(Object& holder) const;
};

}  // namespace battle
