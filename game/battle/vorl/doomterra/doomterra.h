#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Doomterra, the vorl of the forest. Its tree and rocks are in doomterra.cpp, its skills in skills.cpp,
// and those who live in its crown in elves.cpp and seeds.cpp. Durations are seconds, -1 when off.
class Doomterra : public Component {
public:
    // What its shots know of themselves.
    struct Boomerang {
        enum { out, knockedBack, home } boomerangmovementphase = out;
        int boomeranghp = 0;  // the damage that it may still deal
        float boomerangphaseduration = 0, boomerangspawnseedtime = 0;
    };
    struct Seed {
        int seedtipe = 0;
        enum { thrown, bursting, drifting } seedphase = thrown;
    };

    // Named as on their cards, and in that order.
    enum Mutation {
        elfLodgers,
        thornArrows,
        quickDraw,
        elfMedics,
        deepRoots,
        soulCompost,
        ironbark,
        timber,
        boilingPoint,
        turmoil,
        greenThumb
    };
    enum Skin { classic, oldOak, volcano, autumn, moss, granite, magma, elfGrove, savanna, toadstool, cherryBlossom };
    enum Slot { rapierSlot, eruptionSlot, boomerangSlot, bloomSlot, fissureSlot };

    FIELD(int, doomterraammo, 0);
    FIELD(int, arrowcounter, 10);  // kills until arrows drop for certain
    FIELD(float, rapierduration, -1);
    FIELD(float, mountainduration, -1);
    FIELD(float, vorlbloomduration, -1);

    // The tree.
    void stomp(float damage);
    void createroadtreesmashed();
    void determinedoomterrahandidle();
    void restHand();

    // Rocks.
    static void createturmoil(Vec3 pos);
    void boil();  // its health has changed
    void spitRocks();

    // Elves and arrows.
    void armElves();
    void shootArrow(Vec3 pos);
    void increasedoomterraarrow();
    void loot(Object& unit, const std::string& tipe);  // what the dead leave for it
    static void takeSoul();

    // Seeds.
    void spawnseed(Vec3 pos, bool fromvorl);
    static void takeseed(Object& seed);  // leaves its husk; the caller removes it

    // Skills.
    void goskillrapier();
    void goskillerruption();
    void goskillboomerang();
    void goskillworldtree();
    void goskillfissure();
    void reseterruptcount() { erruptrockcount = 0; }
    void erruptlaunchrock(Vec3 crater);
    static void createerruptionmeteor();
    static void createboomerang();
    void vorldoneboomerang();  // it is back, or lost
    void channel();
    void shedBlossoms();
    void clock();
    void endHold(int slot);
    void reset();
    void die();

private:
    enum Hand { idle, smashing, drawing, guarding, stabbing, pounding, plunging, throwing, throwingRapier };

    bool rapierOut() const { return rapierduration != -1; }
    void sow();
    void updatedoomterraarrowcount() const;
    void dropArrows(Object& unit);
    static void enterPose(Slot slot, Hand hand, float seconds);
    void leavePose();
    void drawRapier();
    void advanceFissure();
    Vec3 fissurePoint() const;
    void bloom();
    void endBloom();

    float doomterrabufferhand = 0;  // before the hand may swing again
    Obj mcfireground, mcmountain;
    List<Obj> seedlist;
    float boilingcd = -1, boilingcdtemp = -1, boilingcdash = 0;
    float rapiersoundtime = 0, rapierlinetime = 0;
    int erruptrockcount = 0, maxerruptrock = 0;
    float vorlbloomcd = 0, bloomcdash = 0;
    bool fissureRuns = false;
    int fissurepos = 0;
    float fissureduration = 0, fissuresmallduration = 0;
};

// The parts that only this body has.
class doomterrarig : public Component {
public:
    PARTS(mcflowerlist);
    PARTS(mcelflist);
    NEEDED_PART(mcboilinguppoint);
    NEEDED_PART(txtarrowcount);

    static doomterrarig& worn() { return battle->mcvorl->get<doomterrarig>(); }
};

}  // namespace battle
