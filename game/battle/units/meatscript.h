#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Meat that lies in the street until the vorl eats it. The tick moves it.
class meatscript : public Component {
public:
    bool doney = false;     // it has reached its resting height
    bool onsucked = false;  // a skill pulls it in
    NEEDED_PART(mc1);
};

}  // namespace battle
