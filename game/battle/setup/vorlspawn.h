#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Puts the chosen vorl into the street, dressed in its skin, with its weapons and armaments.
class VorlSpawn : public Room {
public:
    float vorlposy = 1.1f;    // above View::ground()
    FIELD(int, paracmax, 0);  // allies that ride on the vorl

    void generatevorl();
    void addSummonPlaces(Object& holder, float count);
};

}  // namespace battle
