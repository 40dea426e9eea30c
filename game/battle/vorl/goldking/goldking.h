#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Goldking, who punches for profit; his rage is gold. Fists and spears are in goldking.cpp, his skills in
// goldkingskills.cpp, and the flails in goldflail.cpp.
class Goldking : public Component {
public:
    enum Slot { fistSlot, midasSlot, chestSlot, laserSlot, flailSlot };

    void equip();

    // Fists.
    void punch(float damage);
    static Vec3 punchPoint(int hand);

    // Spears.
    static void throwSpear(Vec3 pos);
    static void recheckpillar();
    static Obj tipOf(Object& pillar);

    // Skills.
    static void goskillgoldfist();
    static void gomidas();
    static void goskillgoldchest();
    static void activategoldchest(Object& contents, int frame);
    static void gogoldkinglazer();
    static void stopLasers();

    // Flails.
    void gogoldflail();
    void recountFlails();
    static Object& createsologoldflail(int damage);
    static void recallFlails();

private:
    static void creategolspear();
    static void creategoldkingflail();
    bool wavePunchDue();

    int goldkingpunchphase = 0;
    int goldkingwavepunch = 0, goldkingwavepunchtemp = -1;  // punches to the next wave, and between two
    float goldkingflailchecktick = 0;
};

}  // namespace battle
