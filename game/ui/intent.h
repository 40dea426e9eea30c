#pragma once

#include "engine/engine.h"

namespace ui {

class btnscript;

// Which button the hands mean. They click three times where once would do, and hold a key while something opens: all of
// that is still for what they found there first, until they move on, rest for a moment or insist for a second.
class Intent {
public:
    void press(Key key, Vec2 at, const Obj& thing);  // there in the world, on that
    void clicked(const std::string& button);
    void attacked();  // unless it has found a button
    bool isFor(const btnscript& button, Vec2 at) const;
    bool strays() const { return found != meant; }        // the last press was for something that is gone
    void startAnew() { meant = "the button as it was"; }  // which has kept its name

private:
    bool near(Vec2 at, const btnscript* button) const;  // of the last press, which may be for another button

    std::string meant, found;  // buttons, or empty for none
    bool hasActed = false;     // the press that meant it
    Key lastKey;
    Vec2 place;  // of the last press, in the view
    long lastPress = 0, lastHit = 0;
};

}  // namespace ui
