#pragma once

#include "engine/engine.h"

namespace battle {

// Drifts an effect by a fixed step until its time is up, in any scene. In a battle it also keeps the
// pause and the screen's edges, and a few objects, known by their names, end in a way of their own.
class missilescript : public Component {
public:
    FIELD(float, spdx, 0);  // units a step
    FIELD(float, spdy, 0);
    FIELD(float, selama, 0);  // seconds left
    FIELD(float, delay, 0);   // seconds before it moves
    PART(mc1);
    int phase = 0, boss1missileke = 0;
    float trailtime = 0, trailtimetemp = 0, lastposcd = 0;
    Vec3 lastpos;
    Obj objvoid;
    Routine missilewait;

    void gotimer();                                       // once the fields are written
    void drift(float stepX, float stepY, float seconds);  // writes them and starts
    void aim(Vec3 from, Vec3 to, float speed);            // writes them for a straight flight

private:
    enum class Kind {
        plain,
        voidRock,
        bat,
        key,
        bossMissile,
        iceShard,
        blightEnergy,
        mountain,
        farMissile,
        cloudParticle,
        pumpkinPaper
    };
    static Kind kindOf(const Object& object);
    void missiletimer();
    bool waits();
    void trail();
    void homeOnTheVorl();
    bool leftTheScreen();
    void timeIsUp();
    Kind kind = Kind::plain;
};

}  // namespace battle
