#pragma once

#include "engine/engine.h"

namespace battle {

// A ball of light that crosses the screen again and again behind a boss's ultimate. It moves in
// pixels of the 1280 x 720 design, from its parent at the screen's centre.
class bossballscript : public Component {
public:
    void gostart();

private:
    void enabled() override;
    void skilltimer();
    void show();
    Vec2 place, speed;
    int meball = 0;  // the boss-ball phase in which it set out
};

}  // namespace battle
