#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Nullisar, the brood mother: her eggs, which are her rage, her tongue, her spines and her skills.
// What her young do is the business of Brood.
class Nullisar : public Component {
public:
    struct Tongue {
        int maxhumanhooked = 0;  // how many more stick to it
    };

    // Named as on their cards, and in that order.
    enum Mutation {
        bigFamily,
        roomyNest,
        goodLayer,
        babyTeeth,
        hardShells,
        eatingForMany,
        tongueLash,
        snackTime,
        goodChildren,
        stickyTongue,
        spines
    };
    enum Skin { classic, chameleon, chilli, motherHen, hornet, beetle, mint, lime, swamp, cocoon, nightshade };
    enum Slot { acidSlot, instinctSlot, paracopteraSlot, wavesSlot, paracoxodonSlot };
    enum Head { mouthShut, mouthOpen, gulping, thrownBack };

    FIELD(float, paracskillduration, -1);  // seconds of Maternal Instinct
    FIELD(int, ultraisttimes, -1);         // Ground Waves still to come

    // eggs.cpp
    void showClutch();
    void nullisarspawnegg();  // lays until the clutch shows her rage
    void burstEggs(int count);
    static Vec3 ripeEgg();  // where it lies; the clutch's place without one
    void spawnparac();
    void hatchWhileHeld();

    // tongue.cpp
    void lash(Vec3 pos);
    static bool sprints();  // along the rails, where others ride
    static bool tongueIsOut();
    void dropTongue();
    List<Obj> humanhookedlist;  // those whom it brings home

    // skills.cpp
    void goskillacidblob();
    void goskillmaternalinstinct();
    void wearOutInstinct();
    void goskillsummonparacoptera(const std::string& tipe);
    void goskillultraist();
    void cekultraistcontinue();
    void stopWaves();

    // spines.cpp
    float nullisarspinesarmor = 0, nullisarsnipesarmorduration = -1;  // percent, and seconds
    void wearSpinesArmour();
    void bristle();

    int parachealcounter = 0;  // bites to the next sparkle

private:
    void update() override;
    void tongueStep(Vec3 reach, int step);
    void swallowHooked();
    void nullisarultraistnow();

    Routine nullisartonguewait, nextWave;
    int humansEaten = 0;  // since they last turned into eggs
    float nullisarspikecd = 0;
};

// The parts that only this body has.
class nullisarrig : public Component {
public:
    NEEDED_PART(mctonguemader);
    NEEDED_PART(mctongueline);
    NEEDED_PART(mctonguehead);
    NEEDED_PART(mctonguepos1);  // between these two hang those whom it has caught
    NEEDED_PART(mctonguepos2);
    NEEDED_PART(mceggmader);
    NEEDED_PART(mcspines);
    NEEDED_PART(mcspikemader);  // turned towards the foe, with the points that the spines leave from
    PARTS(mcnullisarspinetarget);

    static nullisarrig& worn() { return battle->mcvorl->get<nullisarrig>(); }
};

}  // namespace battle
