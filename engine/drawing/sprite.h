#pragma once

#include "engine/world/object.h"

namespace engine {

// A baked drawing.
struct Picture {
    static const Picture* numbered(int number);
    std::string name;
    Vec2 size, pivot;
    int page = -1;
    Box rect, box;
    std::vector<Vec2> outline;
};

// The picture of an object.
class Sprite {
public:
    enum class Mask : uint8_t { none, box, round, outline };

    const Picture* picture = nullptr;       // may be copied from another sprite, or kept and put back
    void setPicture(const Template& from);  // the picture of that template's root
    Color color;
    bool visible = true;
    bool lit = false;        // bright and additive
    bool piece = false;      // shares the colour and visibility of the nearest picture above it
    Mask mask = Mask::none;  // cuts everything below it to this shape
    Obj clippedTo;           // cuts this picture to that object's picture box

    // A convex piece of the picture, in units from its pivot.
    struct Cutout {
        std::vector<Vec2> corners;
        Color color;
    };
    std::vector<Cutout> cutouts;  // when there are any, they are drawn in order instead of the whole

    Vec2 size;                                    // as declared, in pixels; the same through all animation
    float width() const { return size.x / 100; }  // in units, unscaled
    float height() const { return size.y / 100; }
    Box box() const;  // around the pivot, in units
};

}  // namespace engine
