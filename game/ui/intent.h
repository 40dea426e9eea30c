#pragma once

#include "engine/engine.h"

namespace ui {

class btnscript;

// Which button the hands mean. They click three times where once would do, and hold a key while something opens: all of
// that is still for what they found there first, until they move or rest for a moment.
class Intent {
public:
    void follow(const btnscript* button, Vec2 at);  // what the cursor is on, if any, and where in the view
    void follow(Key key);                           // that clicks it
    void startAnew();                               // the button has become another one and kept its name
    bool isFor(const Object& button) const;
    bool isForWhatIsThere() const { return meant == under; }

private:
    std::string under, meant;  // buttons, or empty for none
    Vec2 place, cameUpAt;
    long cameUp = 0, lastPress = 0;
    bool pressing = false;
};

}  // namespace ui
