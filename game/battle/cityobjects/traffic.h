#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Launches the harmless traffic behind the street and the birds in the sky.
// Once launched, each is moved by its bgcarscript.
class Traffic : public Room {
public:
    FIELD(float, bgcarcd, 0);  // seconds to the next vehicle
    FIELD(float, bgburdcd, 0);

    void determinebgcarcd();
    void determinebgburdcd();
    void createbgcar(const std::string& tipe);  // "car", "locomotive", "knightmarching", "nessie", "burd"
    void step();
};

}  // namespace battle
