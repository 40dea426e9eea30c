#pragma once

#include "engine/contacts/layer.h"

#include <vector>

namespace engine {

class Body;
class Collider;

// Finds who touches whom and tells both sides: `entered` and `left` of their components.
class Contacts {
public:
    static bool meet(Layer a, Layer b);

    // For the engine.
    static void step();
    static void partFromDestroyed();
    static void forget();
    static const std::vector<Collider*>& colliders();  // of active objects
    static void enrol(Collider& collider);
    static void drop(Collider& collider);
    static void enrol(Body& body);
    static void drop(Body& body);

private:
    struct Pair;
    struct Search;
    static void moveBodies();
    static std::vector<Pair>& touching();
};

}  // namespace engine
