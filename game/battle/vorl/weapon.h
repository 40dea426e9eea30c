#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class iceshardscript;

// What one kind of shooter on the vorl's side does in its own way: a mounted weapon, an ally's gun, a passive.
// A kind fills its entry from its own file; whatever it leaves out does nothing.
struct Weapon {
    struct Shot {
        Object& shooter;
        Object& target;
        Vec3 from, aim;
        int damage;  // with every bonus and the double-damage coin
    };
    void (*fire)(const Shot&) = [](const Shot&) {};
    void (*noTarget)(Object& shooter) = [](Object&) {};  // a real shot has found nothing
    int choice = 1;                                      // it draws its target from so many of the leftmost

    // Of those that carry an iceshardscript.
    using Step = void (*)(iceshardscript&);
    Step armed = [](iceshardscript&) {};  // in gotimer, before the refill's period is worked out
    bool (*ready)(iceshardscript&) = [](iceshardscript&) { return true; };  // each step; false: the interval waits
    Step act = nullptr;                   // instead of a shot when the interval is over; that begins anew
    Step fired = [](iceshardscript&) {};  // after a shot of the routine; `shardspd` is the whole interval again

    static const Weapon& of(const std::string& tipeku);

    // At file level: const Weapon::Entry entry{"iceshard", fill};
    struct Entry {
        Entry(const char* tipeku, void (*fill)(Weapon&), Entries::Place place = Entries::Place::current());
    };
};

// Picks a target for the shooter and, when `realshoot`, fires the kind's shot. False when there is none.
bool icecshardshoot(Object& obje, int damagebase, const std::string& tipeku, bool realshoot);

}  // namespace battle
