#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The edges of the screen in the world, and its shake. Edges are never stale: ask again after the
// camera has moved.
class View : public Room {
public:
    static constexpr float uisize = 0.75f;        // the height of the bar at the bottom
    static constexpr float fogofwardistance = 5;  // right of the centre

    static float left() { return Camera::view().left; }
    static float right() { return Camera::view().right; }
    static float top() { return Camera::view().top; }
    static float bottom() { return Camera::view().bottom; }
    static float centre() { return Camera::view().centre().x; }
    static float middle() { return Camera::view().centre().y; }
    static float vorlPlace();                                       // where the vorl walks
    static float restingBottom() { return -Camera::halfHeight(); }  // as if no shake were running
    static float ground() { return restingBottom() + uisize; }

    NEEDED_PART(mcfogofwar);  // nothing right of it is hit or aimed at
    static float fog() { return battle->view.mcfogofwar->x(); }
    static float fogAtRest() { return centre() + fogofwardistance; }  // where no bars or walls hold it

    FIELD(int, onshakecam, -1);  // 1 going down, 0 coming back
    float shaketime = 0, shaketimetemp = 0.05f;

    void gocamshake();
    void shakeStep();
};

}  // namespace battle
