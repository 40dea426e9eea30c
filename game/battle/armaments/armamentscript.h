#pragma once

#include "game/battle/armaments/armament.h"
#include "game/state/flight.h"

#include <utility>

namespace battle {

// An equipped armament in the battle: it rides on the vorl, flies at its head or runs at its feet.
// One step a tick runs the function of its `beha`; those that all share are in roaming.cpp.
class armamentscript : public Component {
public:
    enum { resting, moving };  // states; the others are each type's own

    int armamenttipe = -1, armamentlevel = 0;
    float atk = 0;                 // what it deals or gives
    float aspd = 0, aspdtemp = 0;  // seconds to the next action, and between two
    float msx = 0, msy = 0;        // units a step
    float range = 0;               // half of its square
    std::string beha;
    float behatime = 0;
    std::string facing = "right";
    bool onpallet = false;
    int rank = 0;             // among the walkers, or among the flyers
    float randpospallet = 0;  // how far ahead of the vorl it joins it again
    Obj summontarget;
    Obj loop;  // the looping sound that it needs now

    PART(mc1);  // fruit, beam, flame or hit box
    PART(mcgun);
    PARTS(mcmouthlist);
    PART(mcbank);  // tilts into the flight

    // What single types need.
    PART(fxatkbase);
    PART(fxatkcanvas);
    PART(fxatkhit);
    Obj mctongue, mchuman;
    float tonguespd = 0, tonguetime = 0;  // also the timers of the slasher and the vacuum
    int slashalientime = 0;
    Vec3 burntarx;  // where a saucer works, from its target or the middle of the screen
    std::array<bool, 2> doneburntar{};
    state::Flight spdsucked;
    SortingLayer tempsortinglayer;  // its own, while it is drawn among the effects

    const Armament& kind() const { return Armament::of(armamenttipe); }
    bool ready() const { return aspd <= 0; }
    float damage() const;  // `atk` with the double-damage coin
    bool standsStill() const { return frozen; }

    void goactivate(int tipe, int level);
    void stoparmament();
    void goattacknow();
    void goarmamentattack();
    void goidle();
    void cutOff();  // ends its action at once; one that had begun counts as done
    void goflip();
    void faceTowards(float x);   // from where it is drawn
    void hum(const Obj& sound);  // none: it falls silent
    void comeToTheFront();       // until it is tidied up

    // roaming.cpp
    void godecideidle(bool forceidle);
    void gofollowvorl();
    void backtovorl();
    void caritargetsekitar();
    bool rechecktargetalive() const;
    void startAttack();
    float legLength() const;  // how far below its origin a walker stands
    void sortByItsFeet();
    void fanOut();

    // Idle actions that many types share.
    static void search(armamentscript& self) { self.caritargetsekitar(); }
    template <Armament::Step action>
    static void whenReady(armamentscript& self) {
        if (self.ready()) action(self);
    }

private:
    void enabled() override;
    void update() override;
    void run();
    void step();
    void act();
    void bob();
    void bank(float way);
    void tidy();

    Routine armamentwait;
    bool flyingUp = false, frozen = false, attackOwed = false;
    float flyphasetime = 0;
};

}  // namespace battle
