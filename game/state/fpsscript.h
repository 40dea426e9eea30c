#pragma once

#include "engine/engine.h"

namespace state {

// The overlay that shows how long a picture takes, and the sizes of display and screen.
class fpsscript : public Component {
public:
    FIELD(float, deltaTime, 0);  // smoothed seconds a picture
    float fpse = 0;
    NEEDED_PART(txt1);

private:
    void picture() override;
};

}  // namespace state
