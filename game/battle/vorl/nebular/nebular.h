#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Nebular, the vorl from space. Its rocks and its healing are in nebular.cpp, its jaw in vacuum.cpp, and its
// skills in skills.cpp and void.cpp. Durations are seconds, -1 when off.
class Nebular : public Component {
public:
    // Named as on their cards, and in that order.
    enum Mutation {
        rockCollection,
        rockThrow,
        stargazing,
        rubblePicker,
        stardust,
        spaceJaw,
        fullBelly,
        darkVacuum,
        pulseRocks,
        denseMatter,
        gravityField
    };
    enum Skin {
        classic,
        nebula,
        gasGiant,
        solarFlare,
        comet,
        asteroid,
        pulsar,
        darkMatter,
        twinStar,
        supernova,
        newMoon
    };
    enum Slot { voidSlot, exothermicSlot, iceRockSlot, holeSlot, omnipotentSlot };
    enum Head { leering = 0, gaping = 1, snapping = 3, spitting = 4, dozing = 6 };

    FIELD(bool, nebularonheal, false);

    float nebularspacejawarmor = 0, holeinspacearmor = 0;  // percent, while they last

    void equip();

    // Rocks. They are its rage, and its moon shows how many it holds.
    static void throwRock(Vec3 pos, int cost);
    static void updatenebularrockimage();
    static void healnebularrock();

    // The healing stance.
    void nebularheal();
    void nebularnoheal();
    void burnRocks();

    // The jaw.
    void vacuum();
    static void closenebularmouth();
    void wearJawArmour();

    void spreadGravity();

    // Skills.
    static void goskillvoid();
    static void goskillexothermic();
    static void goskillicerock();
    void goholeinspace();
    void wearHoleArmour();
    static void goomnipotent();
    void pourBeams();
    static void endHold(int slot);
    void reset();

private:
    void animatemotherrock();
    void equipVacuum();
    void chew();
    void showFace() const;

    float nebularhealtick = 0;
    float darkvacuumdistance = -1, darkvacuumtick = 0, darkvacuumtickdebris = 0;
    Routine motherrockwait;
    float nebularspacejawarmorduration = -1, holeinspacarmorduration = -1;
    float gravityfieldtimer = -1, gravityfieldtimertemp = -1;
    float omnipotenttick = 0;
};

// The parts that only this body has.
class nebularrig : public Component {
public:
    NEEDED_PART(fxnebularheal);
    NEEDED_PART(fxdarkvacuum);
    NEEDED_PART(mcvacuumpoint1);  // its lips, and how far it reaches
    NEEDED_PART(mcvacuumpoint2);
    NEEDED_PART(fxicerock);
    NEEDED_PART(fxexothermic);
    NEEDED_PART(mcholeinspacearmor);
    NEEDED_PART(mcspacejawarmor);
    NEEDED_PART(mcrockmadermader);  // of the rocks that fly to its moon

    static nebularrig& worn() { return battle->mcvorl->get<nebularrig>(); }
};

}  // namespace battle
