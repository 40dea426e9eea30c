#include "engine/engine.h"

namespace state {

// For trying out pointer moves: the right arrow sends the system's pointer near the upper left corner.
class gamepadscript : public Component {
    void update() override {
        static const Key right{"RightArrow"};
        if (Input::released(right)) Application::moveSystemPointer({50, Screen::height() - 50.f});
    }
};
COMPONENT(gamepadscript);

// Only marks an object.
class testgamepadscript : public Component {};
COMPONENT(testgamepadscript);

}  // namespace state
