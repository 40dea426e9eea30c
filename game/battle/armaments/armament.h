#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

class armamentscript;

// What one type of armament does in its own way. A type fills its entry from the file of its family;
// whatever it leaves out is as described here. Its numbers stand in tables/armaments.tsv.
struct Armament {
    // clang-format off
    enum Type {
        redRexling, greenRexling, blueRexling, blackRexling, redDactyl, greenDactyl,
        snapper, avocado, grapes, popper, woodBug, butterfly, fangWasp, redEgg, greenEgg, blueEgg,
        coil, cannon, chatterGun, screecher, magnet, spinner,
        snatcher, burner, stomper, slasher, gooDripper, vacuum, rainbowStar, powerPack, azureCharm, orchidCharm,
        mimic, swordBanner, shieldBanner, ballista, shieldWall, sunObelisk, flyingPig, redSandworm, greenSandworm,
        ancientPlant, treasureBox, blightBat, fanatic, bearer, shaman, aurora,
        count
    };
    // clang-format on
    using Step = void (*)(armamentscript&);
    static void nothing(armamentscript&) {}

    void (*bonus)(float effect) = [](float) {};  // once, before the vorl's health and rage are filled
    Step setUp = nothing;                        // once it is in its place
    Step tidy = nothing;                         // ends whatever its action has switched on; also at the start

    // How it gets about.
    enum class Group { mounted, flying, walking } group = Group::mounted;
    enum class Height { drifts, levelWhileWandering, level, nearTheHead } height = Height::drifts;
    bool bobs = false;
    bool turns = true;      // else it always faces right
    bool showsMove = true;  // by state 1
    bool inFront = false;   // a flyer that is never drawn behind the vorl
    bool touches = false;   // it works where it is, so it must then be drawn there

    // What it does each step while it stands about or wanders, and as soon as it has a target.
    Step idle = nothing, wandering = nothing;
    Step found = nullptr;  // instead of the chase
    bool onlyBuildings = false, picksAtRandom = false;

    // Its attack: the clip of `attackState` raises goattacknow.
    struct Shot {
        armamentscript& self;
        Vec3 from, aim;
        float exact;  // with every bonus and the double-damage coin
        int damage;   // as a whole number
    };
    int attackState = -1;  // -1: it only stares
    float attackSeconds = 2;
    int sound = -1;
    void (*fire)(const Shot&) = [](const Shot&) {};
    Step give = nullptr;  // instead of a shot; needs no target

    bool mounted() const { return group == Group::mounted; }
    static const Armament& of(int type);

    // At file level: const Armament::Entry entry{Armament::coil, [](Armament& kind) { ... }};
    struct Entry {
        Entry(Type type, void (*fill)(Armament&), Entries::Place place = Entries::Place::current());
    };
};

}  // namespace battle
