#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The walk to the right: asks for new lands, scrolls the world, retires what has left the view and
// moves the vorl. What holds or frees the vorl is Walking's business.
class March : public Room {
public:
    FIELD(float, cameramovespd, 0.01f);  // units a tick
    FIELD(float, vorlbonuschargespeed, 1);
    FIELD(float, vasheerabonusms, 0);
    FIELD(bool, onpallet, false);
    float titlebonusspeed = 0.0015f;  // more for each rage phase
    float palletspd = 4, trainsize = 5.75f;

    void step();
    bool standsOnPallet() const;          // those without a deck stand only until the ride begins
    float rideSpeed() const;              // a second; what is thrown during the ride keeps it, or it would fall behind
    void takeAlong(Object& thing) const;  // each frame: what the ride would leave behind at once

private:
    bool advanceLands();
    float scrollAmount();
    void scroll(float amount);
    void retireBuilding(float left);
    void retireShieldAndHuman(float left);
    void retireScenery(float left, float amount);
    void moveVorl(float amount);
    void slideRocks();
    float palletFightAmount(float amount);
    bool bossIsClose() const;
    float freeMovementAmount();
    void boardPallet();
    void recoverFromKick();

    float palletrocktime = 0;
};

}  // namespace battle
