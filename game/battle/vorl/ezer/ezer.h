#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class hitcolliderscript;

// Ezer, who has two faces and commands obelisks; his rage is faith. Faces and beams are in ezer.cpp, his skills in
// skills.cpp, what he gets from the dead in ezerharvest.cpp, and the obelisks in obelisk.cpp.
class Ezer : public Component {
public:
    // Named as on their cards, and in that order.
    enum Mutation {
        sternLook,
        offering,
        obelisks,
        sharpRunes,
        meditation,
        theTaken,
        theGiven,
        wrathOfNu,
        deepFaith,
        worship,
        stoneFace
    };
    enum Skin { classic, dawn, highNoon, thunder, dusk, marble, mirage, oasis, lapisLazuli, eclipse, phoenix };
    enum Slot { judgementSlot, vanguardSlot, childSlot, lightSlot, gateSlot };

    // Seconds left, -1 when off.
    FIELD(float, vanguardduration, -1);
    FIELD(float, lightofnuduration, -1);
    FIELD(float, gateofnuduration, -1);
    List<Obj> obelisklist;

    void equip();

    // Faces and beams.
    void changeFaces();
    void fireBeams(Vec3 pos, int cost) const;
    static hitcolliderscript& aimed(Object& shot, Vec3 towards, float speed);  // turned and ready to fly

    // Obelisks.
    void createobelisk(Vec3 pos, int no);
    void destroyobelisk(Object& obj);
    void moveobelisktohere(Vec3 pos) const;
    void unmoveobelisk();
    void releaseObelisks();

    // Skills.
    static void goskilljudgement();
    void goskillvanguard();
    void goskillchildofnu();
    void goskilllightofnu();
    void goskillgateofnu();
    void passOfTheClock();
    void endSkills();

    // The dead.
    static constexpr int deadly = 9999;
    static Vec3 heartOf(const Object& human);
    void takeHumans();
    void rewardKill(Object& human);

private:
    enum Jolt { spitting = 1, decreeing };
    static void jolt(Jolt how);
    static void showFace(int face);
    static void cekezerface();
    void gateofnudone();
    void endLight();
    void prepareHarvest();
    void updateezernuwrath() const;

    int ezerfaceturn = 0;  // 0 the pale face, 1 the dark one
    float ezerfacechangetime = -1;
    int obeliskrotation = 0;  // the one that is sent next
    bool obelisksReleased = false;
    float gateofnuper = 0;
    float ezertakenduration = -1, ezertakendurationtemp = -1;
    float nuwrathcd = 0, nuwrathcdtemp = 0;  // kills towards the next wrath, and how many it takes
};

// The parts that only this body has.
class ezerrig : public Component {
public:
    NEEDED_PART(mcface1);  // the pale one
    NEEDED_PART(mcface2);
    NEEDED_PART(mcfacefx1);
    NEEDED_PART(mcfacefx2);
    NEEDED_PART(mcfaceskill);  // the gate
    NEEDED_PART(mcstar);
    NEEDED_PART(mcezeratkpointmader);  // turned towards the target of his beams
    PARTS(ezeratkpoint);
    PARTS(mcobeliskloc);

    static ezerrig& worn() { return battle->mcvorl->get<ezerrig>(); }
};

}  // namespace battle
