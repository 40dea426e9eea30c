#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Zividodur. What it is and its claw are in ragezilla.cpp, the rest in horn.cpp, feet.cpp, fireballs.cpp, skills.cpp
// and suction.cpp.
class Ragezilla : public Component {
public:
    // Named as on their cards, and in that order.
    enum Mutation {
        hotTemper,
        thickSkin,
        returnToSender,
        shortFuse,
        walkItOff,
        monsterManicure,
        hornBeam,
        sharingIsCaring,
        heavyFeet,
        smashTherapy,
        countToTen
    };
    enum Skin {
        classicScarlet,
        frostbite,
        toxicGreen,
        lavaCoal,
        solidGold,
        royalPurple,
        boneWhite,
        deepSea,
        candyPink,
        jungleOlive,
        midnightNeon
    };
    enum Slot { suckSlot, fireballSlot, empSlot, shieldSlot, chargeSlot };

    FIELD(float, powerupbeampercennow, 0);

    void claw(float damage);
    void hornLaser(Vec3 pos, int cost);

    void goskillsucky();
    void goskillfireball();
    void goskillemp();
    void goskillrageshield();
    void goskillcharge();

    // The heavy feet. `ke` is 1 for the outer foot and 2 for the inner one.
    void goprefootstomp(int ke);
    void gofootstompcharge(int ke);

    // Steps of the tick.
    void chargeSparkles();
    void chargeBeam();
    void healShielded();

    static int skillDamage(float base);  // with what it has swallowed
    static Object& spawnAsh(Vec3 at);
    void closeMouth();  // after breathing in or out
    void armPassives();
    void endHold(int slot);
    void wearOutShield();
    void reset();

private:
    void goempanimation();
    void restLimbs();
    void beamSpark();
    void dischargeBeam();  // a shot has used the charge
    void gogroundstompwave(int ke);
    void gogroundstompline(int ke);

    static constexpr int footstompcountertemp = 5;
    bool footstompenabled = false;
    int footstompcounter = 0;  // plain steps before the next wave
    bool powerupbeamenabled = false;
    float vorlrageshielpregentime = 0, vorlwaitsound = 0, vorlchargesparkle = 0;
    float powerupbeamjeda = 0, powerupbeammaxtime = 0, powerupbeamparticletime = 0;
};

// The parts that only this body has.
class ragezillarig : public Component {
public:
    NEEDED_PART(fxcharge);
    NEEDED_PART(fxpowerupbeam);
    NEEDED_PART(fxpowerupbeamfull);
    Obj mcrageshield;  // in the look of his skin

    static ragezillarig& worn() { return battle->mcvorl->get<ragezillarig>(); }
};

}  // namespace battle
