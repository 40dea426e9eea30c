#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Zividodur's own blows and skills: claw, horn laser, suck, fireballs, EMP, rage shield and charge.
class Ragezilla : public Room {
public:
    void claw(float damage);
    void hornLaser(Vec3 pos, int cost);

    void goskillsucky();
    void goskillfireball();
    void goskillemp();
    void goskillrageshield();
    void goskillcharge();
    void destroythisfireball(Object& obj, bool road);

    void closeMouth();  // after breathing in or out
    void armPassives();
    void endHold(int slot);
    void wearOutShield();
    void reset();

private:
    void goempanimation();
    void restLimbs();
};

}  // namespace battle
