#pragma once

#include "game/battle/units/fanout.h"
#include "game/battle/units/humanscript.h"

namespace battle {

// Nullisar's young: the parac, and the paracoptera and paracoxodon that grow out of one.
// What the three share is in brood.cpp; each kind's own fight is in the file of its name.
struct Brood {
    static humanscript& spawnparachere(Vec3 pos, const std::string& tipe, bool counted);
    static float street();  // the height at which those that walk stand beside her
    static humanscript* firstParac();
    static void evolve(humanscript& parac, const std::string& tipe);  // it waits in its cocoon

    // A kind's behaviours by their meaning, and its clips.
    struct Kind {
        const char *idle, *hunt, *gofront, *gomama;
        int moving, resting;
    };
    static void idle(humanscript& self, const Kind& kind);
    static void hunt(humanscript& self, const Kind& kind);
    static void followInstinct(humanscript& self);  // before each step
    static bool instinctRuns();

    // All of a kind make for the same spot, so they are drawn in rows behind and above it.
    struct Formation {
        FanOut::Rows rows;
        float overHer = 0;  // how much higher they are drawn beside her, clear of her face
        float aside = 0;    // how far right of the spot they are drawn
        float below = 0;    // and how far under it
    };
    static void fanOut(humanscript& self, const Formation& formation);  // before each step

    static void bury(humanscript& self);
    static void scatter(const Template& remains, Vec3 at);
    static void aim(Object& part, Vec3 at, const humanscript& owner);  // turns it, mirrored or not

    static void paracgofall(humanscript& self, Vec2 velocity);
    static void paracdonefall(humanscript& self);
    static Object& leaveCorpse(Vec3 at);
    static void paracopteraready(humanscript& self);
    static void paracoxodonready(humanscript& self);
    static void holdBreath();  // every paracoxodon's flame goes out
};

}  // namespace battle
