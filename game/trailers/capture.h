// The scenes for filming trailers (docs/captures.md), and what they share.
#pragma once

#include "engine/engine.h"

namespace trailers {

void checkCaptureName(const std::string& name);  // throws, with the names that there are
void openCapture(const std::string& name);       // after the start-up, in place of the logos

void setClipSpeed(Object& object, float speed);  // of its clip and of all below it
float somewhereBetween(float from, float to);    // in hundredths of the way, without `to`

// Ends what rises through a capture once it is above or beside the view.
class endsoutofview : public Component {
public:
    PART(mcwatched);  // the part that flies, if not the object itself

private:
    void update() override;
};

}  // namespace trailers
