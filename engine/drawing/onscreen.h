#pragma once

#include "engine/world/object.h"

namespace engine {

// Keeps a part of the camera at a corner of the view and at a size that suits it: "onscreen" in data.
// It places the object when the view changes, and otherwise leaves it to the game.
class OnScreen : public Component {
public:
    FIELD(Vec3, corner);
    FIELD(std::string, fit, "none");

    static void placeAll();

private:
    void awake() override;
    void update() override { place(); }
    void place();
    Vec3 designedAt;
    Vec2 designedScale, placedFor;
};

}  // namespace engine
