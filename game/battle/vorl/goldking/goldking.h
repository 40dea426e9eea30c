#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Goldking, who punches for profit; his rage is gold. Fists and spears are in goldking.cpp, his skills in
// skills.cpp, and the flails in goldflail.cpp.
class Goldking : public Component {
public:
    // Named as on their cards, and in that order.
    enum Mutation {
        royalTax,
        goldKnuckles,
        goldSpear,
        moonPillars,
        fineCraft,
        interest,
        looseChange,
        goldPlating,
        heartOfGold,
        treasury,
        wavePunch
    };
    enum Skin { classic, silver, platinum, roseGold, tycoon, ironKing, jade, pirate, amber, hotCopper, pharaoh };
    enum Slot { fistSlot, midasSlot, chestSlot, laserSlot, flailSlot };

    float lazerdurability = 0, lazerdurabilitytemp = 0;            // spears left, and their most
    float goldkinglazerduration = -1, goldkingflailduration = -1;  // seconds; -1 when off
    List<Obj> mcgoldkingflaillist;

    void equip();
    static int coinValue(bool gilded = false);  // of what a victim drops; Midas may double it

    // Fists.
    void punch(float damage);

    // Spears.
    bool hasSpear() const;
    void throwSpear(Vec3 pos);
    void regrowSpears();
    static Obj tipOf(Object& pillar);

    // Skills.
    static void goskillgoldfist();
    static void gomidas();
    static void goskillgoldchest();
    static void activategoldchest(Object& contents, int frame);
    void gogoldkinglazer();
    static void stopLasers();

    // Flails.
    void gogoldflail();
    void recountFlails();
    static Object& createsologoldflail(int damage);
    void recallFlails();

private:
    void creategolspear();
    void recheckpillar();
    void creategoldkingflail();
    bool wavePunchDue();

    int goldkingpunchphase = 0;
    int goldkingwavepunch = 0, goldkingwavepunchtemp = -1;  // punches to the next wave, and between two
    float goldkinglazercost = 1, moonspearregen = 0;
    float goldkingflailchecktick = 0;
};

// The parts that only this body has.
class goldkingrig : public Component {
public:
    PARTS(mcpunchpoint);  // a hand each
    PARTS(mcspearpillar);
    NEEDED_PART(mcgoldkinglazerball);
    NEEDED_PART(fxgoldobeliskblast);  // the two gems
    NEEDED_PART(fxgoldobeliskblast2);

    static goldkingrig& worn() { return battle->mcvorl->get<goldkingrig>(); }
};

}  // namespace battle
