#pragma once

#include "engine/engine.h"
#include "game/battle/ownstate.h"

namespace battle {

struct Drift;

// Drifts an effect by a fixed step until its time is up, in any scene. In a battle it also ends at the screen's
// edges, and its kind may have a way of its own.
class missilescript : public Component, public OwnState {
public:
    FIELD(std::string, tipe);  // its kind among Drift; most have none
    FIELD(float, spdx, 0);     // units a step
    FIELD(float, spdy, 0);
    FIELD(float, selama, 0);  // seconds left
    FIELD(float, delay, 0);   // seconds before it moves
    PART(mc1);
    float trailtime = 0;  // seconds to the next piece of its trail
    Routine missilewait;

    void gotimer();                                       // once the fields are written
    void drift(float stepX, float stepY, float seconds);  // writes them and starts
    void aim(Vec3 from, Vec3 to, float speed);            // writes them for a straight flight
    void moveOn();                                        // by one step, or it waits

private:
    void missiletimer();
    const Drift* kind = nullptr;
};

// What one kind of drifting effect does in its own way. A kind fills its entry from its own file, and its template
// says `missilescript: {tipe: NAME}`; whatever it leaves out is as described here.
struct Drift {
    using Step = void (*)(missilescript&);
    static void remove(missilescript& self) { self.object.destroy(); }

    Step step = [](missilescript& self) { self.moveOn(); };  // also while it waits
    Step edge = remove;                                      // it is a unit outside the screen, on one of these sides
    struct {
        bool left = true, right = true, top = false, bottom = false;
    } ends;
    Step end = remove;  // its time is up

    static const Drift& of(const std::string& tipe);

    // At file level: const Drift::Entry entry{"voidrock", fill};
    struct Entry {
        Entry(const char* tipe, void (*fill)(Drift&), Entries::Place place = Entries::Place::current());
    };
};

}  // namespace battle
