#pragma once

#include "engine/engine.h"

namespace battle {

// A bird on the pavement. It pecks about until the vorl comes near, and then flies off for good.
class burdscript : public Component {
public:
    std::string beha;  // "walk", "idle" or "fly"

    void determinebeha();
    void megofly();

private:
    void start() override;
    void step();
    bool facesLeft() const { return object.scale().x > 0; }
    void turn() { object.setScaleX(-object.scale().x); }

    NEEDED_PART(mc1);
    float spd = 0, behatime = 0;
};

}  // namespace battle
