#pragma once

#include "engine/engine.h"
#include "game/state/flight.h"

namespace battle {

// One of Ezer's obelisks. It flies with him, shoots by itself and catches shots while it has power;
// under Vanguard it heals him, and under the Light of Nu it pulses.
class Obelisk : public Component {
public:
    static constexpr int guest = -1;  // the number of a Child of Nu, which has no place of its own and does not last

    float obeliskpower = 0, obeliskpowertemp = 0;

    void activateobelisk(int no);
    void movethisobelisk(Vec3 pos);
    void kurangiezerobeliskhp(float damage);
    void recharge() { setPower(obeliskpowertemp); }

private:
    NEEDED_PART(mc2);  // the stone
    NEEDED_PART(mc3);  // the healing thread
    NEEDED_PART(mc4);  // its end
    NEEDED_PART(mc5);  // the pulse
    NEEDED_PART(mc6);  // the power bar
    NEEDED_PART(mcrecoil);

    void enabled() override;
    void pass();
    void putAway();
    void travel();
    void radiate();
    void startPulse();
    void heal();
    void drawThread();
    void shoot();
    void shootobelisk(Object& tar);
    void keepUp();
    void setPower(float power);

    int obeliskno = guest;
    float obeliskaliveduration = 0, obeliskregen = 0, obeliskdamage = 0;
    float obeliskduration = 0, obeliskas = 0;  // seconds to the next recharge, and to the next shot
    state::Flight obeliskspd;
    Vec3 obeliskmoveto;
    bool pulsing = false;
    float obeliskradiancetime = 0;
    Vec3 ezerhealtar;
    float ezerhealcd = 0, ezerhealparticle = 0;
};

}  // namespace battle
