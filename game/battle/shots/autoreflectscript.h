#pragma once

#include "engine/engine.h"

namespace battle {

// A short-lived shield that throws bullets back as rocks until its hit points are used up.
// The bullets work that out; it only counts.
class autoreflectscript : public Component {
public:
    FIELD(int, hp, 0);
    std::function<void(Vec3 pos)> throwBack = [](Vec3) {};  // its maker's answer to a bullet caught there

    void gotimer(int hpe);
    void kurangihp(int damage);

private:
    Routine shieldwait;
};

}  // namespace battle
