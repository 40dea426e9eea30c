#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The sword robot's missiles and helpers. When it uses them is decided in boss1.cpp.
class Boss1Attacks : public Component {
public:
    FIELD(bool, boss1oncharging, false);
    FIELD(int, boss1bateryamount, 0);

    void boss1launchmissile(const Object& obje, int ke);
    void createboss1missilehere(Vec3 pos, int ke);
    void createboss1missilepophere(Vec3 pos);

    void boss1summonbattery();
    void goboss1recharge();
    void healStep();
    void goboss1donerecharge();
    void batteryDestroyed();

private:
    void boss1summontimer(int choppers);
    float boss1healtime = 0.5f;  // until the next heal
};

}  // namespace battle
