#pragma once

#include "engine/world/object.h"

namespace engine {

// A box or polygon. It hits something only while it is enabled, a trigger, and its body (the
// nearest at or above it) is simulated. The pointer needs it enabled only.
class Collider {
public:
    struct Shape {
        Vec2 size, offset;         // a box, by its centre
        std::vector<Vec2> points;  // or a polygon
        bool enabled = true, trigger = true, floor = false;
    };
    Collider(Object& object, const Shape& shape);
    ~Collider();

    bool enabled() const { return switchedOn; }
    void setEnabled(bool enabled);
    bool trigger() const { return triggers; }
    void setTrigger(bool trigger);
    bool floor() const { return shape->floor; }
    Vec2 size, offset;  // of a box; may be written

    Box bounds() const;         // in the world
    List<Vec2> points() const;  // in the world
    bool contains(Vec2 point) const;
    bool overlaps(const Collider& other) const;

    Object& object;
    void interrupt() { ++spell; }  // its contacts end; those that still hold begin anew

private:
    friend class Contacts;
    bool uprightBox() const;
    Box polygonBounds() const;
    int corners(Vec2* into) const;
    const Shape* shape;
    bool switchedOn, triggers;
    uint32_t spell = 0;
    int slot = -1;  // while its object is active
};

}  // namespace engine
