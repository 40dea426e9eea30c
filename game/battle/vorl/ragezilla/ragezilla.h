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

    // The heavy feet. `ke` is 1 for the outer foot and 2 for the inner one.
    void goprefootstomp(int ke);
    void gofootstompcharge(int ke);

    void closeMouth();  // after breathing in or out
    void armPassives();
    void endHold(int slot);
    void wearOutShield();
    void reset();

private:
    void goempanimation();
    void restLimbs();
    void gogroundstompwave(int ke);
    void gogroundstompline(int ke);

    static constexpr int footstompcountertemp = 5;
    int footstompcounter = 0;  // plain steps before the next wave
};

}  // namespace battle
