#pragma once

#include "engine/engine.h"

namespace battle {

// Moves a background vehicle or a bird across the view, or across the den's map, and removes it
// beyond the far edge.
class bgcarscript : public Component {
public:
    std::string tipe;  // "car", "locomotive", "knightmarching", "burd" or "burdmap"
    float spdx = 0, spdy = 0;
    PART(mc1);  // the locomotive's chimney
    Routine carwait;

    // A map bird flies until it is 1 beyond this marker, and then tells the den.
    Obj mcbgpositionright;
    std::function<void()> leftTheMap;

    void gocar(const std::string& tipee);

private:
    void step();
    void puff();
    bool beyondTheEdge() const;
    float smokecd = 0;
};

}  // namespace battle
