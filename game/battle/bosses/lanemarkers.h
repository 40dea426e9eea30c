#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The red rings that show where a boss's blows from above will fall. They keep their places on the screen.
class LaneMarkers : public Component {
public:
    struct Shot {
        int aimke = 0;  // its lane
    };

    List<Obj> mcboss2markerlist;
    List<int> lanes;                    // chosen last, each from 1 to 5
    const Template* landing = nullptr;  // what a shot bursts into, where that is no fire

    static float laneX(int lane);
    void determinefunnelshottarget();  // two lanes while the boss is unhurt, else three
    static void launch(Object& missile, int lane, int damage);
    Object& mark(float x);
    void cleanupboss2marker();
    static void blast(Vec3 at, int damage);  // of a shot that has come down on its lane
};

}  // namespace battle
