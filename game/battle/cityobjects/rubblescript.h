#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// A thrown piece that comes to rest on its lane, where it pales, so that whoever fights there stands out.
// It sorts itself once a second and leaves with the street.
class rubblescript : public Component {
public:
    FIELD(int, damage, 0);    // to each destructible that it touches, once
    FIELD(float, timer, -1);  // seconds until it removes itself; -1 never
    FIELD(float, faintest, 0.45f);
    bool imbelongtobuilding = false;
    List<int> buildinghitted;
    Routine sortwait;

    void hitthis(Object& objbuilding);
    void cekmedestroy();
    void rememberPose();
    void restorePose();  // hidden at its place in the house, ready to fly again

private:
    void enabled() override;
    void picture() override;
    void step();
    long restsSince = -1;  // the logic frame
    Vec3 home;
    float homeRotation = 0;
};

}  // namespace battle
