#pragma once

#include "engine/engine.h"

namespace battle {

// What is seen of a boss on the ground. It is drawn aside while the vorl stands so close that it would hide the boss's
// head.
class givesroom : public Component {
public:
    FIELD(List<float>, distances);  // of the boss from each vorl
    FIELD(float, most, 2.5f);
    FIELD(float, inSight, 1.4f);  // of the boss on its right side, however narrow the screen

    void settle();  // moves the boss to where it is seen
    float drawnAside() const { return aside; }

private:
    void picture() override;
    Object& boss() const;
    float wanted() const;
    void draw(float newAside);

    float aside = 0;
    long drawnAt = 0;
};

}  // namespace battle
