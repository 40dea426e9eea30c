#pragma once

#include "engine/engine.h"

namespace battle {

// What is seen of a boss on the ground. It is drawn aside while the vorl stands so close that it would hide the boss's
// head.
class givesroom : public Component {
public:
    FIELD(float, distance, 3.7f);  // of the boss from the vorl
    FIELD(float, most, 1.7f);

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
