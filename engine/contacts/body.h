#pragma once

#include "engine/world/object.h"

namespace engine {

// Moves its object by a velocity, under gravity, until its collider lies on a floor that its layer meets.
class Body {
public:
    struct Settings {
        float gravity = 1, bounce = 0.3f;
        bool tumbles = false, fixed = false, simulated = true;
    };
    Body(Object& object, const Settings& settings);
    ~Body();

    Vec2 velocity;   // units a second
    float spin = 0;  // degrees a second
    float gravity;   // times 9.81
    bool fixed;      // static: does not move, still has contacts
    bool simulated() const { return simulates; }
    void setSimulated(bool simulated);  // off: neither moves nor has contacts
    bool resting() const { return rests; }

    Object& object;

private:
    friend class Contacts;
    void fall(const std::vector<std::pair<Box, Layer>>& floors);
    void land(float floorY, float bottomY);
    float bounce;
    bool tumbles, simulates, rests = false;
    Vec2 restingPlace;
    int slot = -1;  // while its object is active
};

}  // namespace engine
