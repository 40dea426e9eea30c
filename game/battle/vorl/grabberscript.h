#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Something on a chain, an arm or a vine that shoots out from its root to a point and comes home, where it goes.
// It is drawn pointing right.
class grabberscript : public Component {
public:
    NEEDED_PART(mctip);  // slides out along x; its state is 1 while it reaches for a person and 2 once it holds one
    PART(mcarm);         // stretches after it
    FIELD(float, armlength, 1);  // at scale 1
    Obj mchuman;                 // whom it fetches

    using Action = std::function<void()>;
    // Out in so many steps, and back in as many.
    void govetteristusk(Vec3 aim, int steps, Action arrived, Action home);
    // Fetches a person, who goes with it at the end.
    void govetterissnap(Object& human, int stepsOut, int stepsBack, Action home);

private:
    void go(Vec3 aim, int stepsOut, int stepsBack, Action arrived, Action home);
    void reach(Vec3 aim, float share);
};

// What each kind of grabber does with the person that snappergosteal has taken out of the street:
//     const Grabbers snapper{{"vetteris", [](Grab& grab) { ... }}};
struct Grab {
    Object& grabber;
    Object& human;
};
using Grabbers = Behaviours<Grab>;

}  // namespace battle
