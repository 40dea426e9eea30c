#pragma once

#include "engine/engine.h"
#include "game/state/flight.h"

namespace battle {

// A bomb of the shooting game, which grows until it bursts on the glass, or a bullet, which shrinks into the distance.
class minigamescript : public Component {
public:
    int hp = 0;  // of a bomb

    void gobomb();
    void gostart(state::Flight spde);
    void explode();

private:
    void grow();
    void fly();
    void entered(Object& other) override;
    void hitChair();
    void hitBomb(minigamescript& bomb);

    bool isBullet = false;
    state::Flight spd;
};

}  // namespace battle
