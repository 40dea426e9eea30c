#pragma once

#include "game/battle/ingamescript.h"
#include "game/state/flight.h"

namespace battle {

class hitcolliderscript;

// Ano: a mantis that slashes by itself, the queen who rides it, and the companions of her harness.
class Ano : public Component {
public:
    // Named as on their cards, and in that order.
    enum Mutation {
        royalShot,
        royalDecree,
        wasps,
        frenzy,
        loyalMount,
        carapace,
        sidestep,
        blightWarriors,
        swordDrill,
        royalGuard,
        devotion
    };
    enum Skin {
        classic,
        garnet,
        citrine,
        onyx,
        malachite,
        tigersEye,
        crystal,
        honeycomb,
        ladybird,
        obsidian,
        fireOpal
    };
    enum Slot { rubySlot, topazSlot, emeraldSlot, sapphireSlot, diamondSlot };
    enum Queen { resting, throwing, charged, diving };
    enum Companion { folded, unfolding, working, folding };

    // Seconds left, or -1.
    float rubystealamount = -1, ladybugduration = -1, dragonsapphireduration = -1, batduration = -1;

    static bool frenzied();
    static bool leaping();
    static hitcolliderscript& launch(const Template& shot, Vec3 from, Vec3 to, float speed);
    // A point of its body, at least so many hundredths away from the edges.
    static Vec3 spotOn(Object& target, int margin);

    // ano.cpp
    float vasheerabonusdodge = 0;  // the share by which the frenzy raises her chance to dodge

    void equip();
    void throwJelly(Vec3 pos, int cost);
    void chargeQueen();
    void seekPrey();
    void slash(float damage);
    static void govasheerafrenzy();
    static void govasheeranormal();
    void rave();
    void passTime();
    void reset();

    // swarm.cpp
    void raiseWarriors();
    static void createblightenergy();
    static void spawnwaspfromhuman(Vec3 pos);
    static void goskillemerald();
    static void healWarriors(float points, float share = 0);
    static void feedWarriors();

    // companions.cpp
    void reachOut();
    void snatch(Object& human);
    void topazready();
    void flyQueen();
    void healByDragon();
    static void showHealing();
    void fireRing();

private:
    void payForFrenzy();
    void topazjump();
    void topazreset();

    float queenpoweruptime = 0, queenpoweruptimetemp = -1;
    float vasheeracd = 0, vasheeracdtemp = -1;
    int nextClaw = 0;
    Vec3 objvasheerawavetarget;

    float vasheerafrenzyduration = -1;
    float vasheerahealtick = 1, vasheerafrenzysound = 1, vasheerafrenzyparticle = 0, vasheerafrenziedquesttick = 1;
    float blightwarriorsummontime = -1, blightwarriorsummontimetemp = -1;

    float rubystealper = 0;
    int topazjumpamount = -1;
    state::Flight queenjumptime;
    float queenjumpwaitidle = -1, queentopazshadowtime = 0, topaztick = 0;
    float dragonsapphirehealper = 0, batshootper = 0;
    int diamondirection = 0;
};

// The parts that only this body has.
class anorig : public Component {
public:
    PARTS(mcvasheeraclaw);

    NEEDED_PART(mcqueen);
    NEEDED_PART(mcqueenplacement);
    NEEDED_PART(mcqueenhit);
    NEEDED_PART(mcqueenrighthand);
    NEEDED_PART(mcqueenlefthand);
    NEEDED_PART(mcrotary);
    NEEDED_PART(mcrotarypoint);

    NEEDED_PART(mcoctopus);
    NEEDED_PART(mchawk);
    NEEDED_PART(mcdragon);
    NEEDED_PART(mcbat);
    NEEDED_PART(mchealpoint);

    static anorig& worn() { return battle->mcvorl->get<anorig>(); }
};

void enterCompanions(struct Moves& moves);

}  // namespace battle
