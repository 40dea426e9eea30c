#pragma once

#include "game/battle/ingamescript.h"
#include "game/state/flight.h"

namespace battle {

class hitcolliderscript;

// Ano: a mantis that slashes by itself, the queen who rides it, and the companions of her harness.
class Ano : public Component {
public:
    enum Slot { rubySlot, topazSlot, emeraldSlot, sapphireSlot, diamondSlot };
    enum Skin { rubySkin = 1, topazSkin, diamondSkin = 6 };
    enum Queen { resting, throwing, charged, diving };
    enum Companion { folded, unfolding, working, folding };

    static bool frenzied();
    static bool leaping();
    static hitcolliderscript& launch(const Template& shot, Vec3 from, Vec3 to, float speed);

    // ano.cpp
    static void govasheerafrenzy();
    static void govasheeranormal();
    void rave();
    void payForFrenzy();
    void seekPrey();
    void slash(float damage);

    // swarm.cpp
    static void spawnwaspfromhuman(Vec3 pos);
    static void goskillemerald();
    static void healWarriors(float points, float share = 0);
    static void feedWarriors();

    // companions.cpp
    void topazready();
    void topazreset();
    void flyQueen();
    void healByDragon();
    void fireRing();
    void reachOut();
    float rubystealper = 0;

private:
    void topazjump();

    float vasheerahealtick = 1, vasheerafrenzysound = 1, vasheerafrenzyparticle = 0, vasheerafrenziedquesttick = 1;
    float vasheeracd = 0;
    int nextClaw = 0;
    Vec3 objvasheerawavetarget;
    state::Flight queenjumptime;
    float queenjumpwaitidle = -1, queentopazshadowtime = 0, topaztick = 0;
    float dragonsapphirehealper = 0, batshootper = 0;
    int diamondirection = 0;
};

void enterCompanions(struct Moves& moves);

}  // namespace battle
