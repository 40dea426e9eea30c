#include "engine/contacts/collider.h"

#include "engine/contacts/contacts.h"

#include <span>

namespace engine {
namespace {

constexpr size_t mostCorners = 32;
using Polygon = std::span<const Vec2>;

float turn(Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

// Neither test cares about winding, which a mirror turns round.
bool inside(Polygon polygon, Vec2 point) {
    bool within = false;
    for (size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
        const Vec2 a = polygon[i], b = polygon[j];
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            within = !within;
    }
    return within;
}

bool edgesCross(Polygon p, Polygon q) {
    for (size_t i = 0, j = p.size() - 1; i < p.size(); j = i++)
        for (size_t k = 0, l = q.size() - 1; k < q.size(); l = k++)
            if ((turn(p[i], p[j], q[k]) > 0) != (turn(p[i], p[j], q[l]) > 0) &&
                (turn(q[k], q[l], p[i]) > 0) != (turn(q[k], q[l], p[j]) > 0))
                return true;
    return false;
}

}  // namespace

Collider::Collider(Object& object, const Shape& shape)
    : size(shape.size),
      offset(shape.offset),
      object(object),
      shape(&shape),
      switchedOn(shape.enabled),
      triggers(shape.trigger) {
    if (object.active()) Contacts::enrol(*this);
}

Collider::~Collider() { Contacts::drop(*this); }

void Collider::setEnabled(bool enabled) {
    if (!enabled) interrupt();
    switchedOn = enabled;
}

void Collider::setTrigger(bool trigger) {
    if (!trigger) interrupt();
    triggers = trigger;
}

bool Collider::uprightBox() const { return shape->points.empty() && object.placement().sine == 0; }

int Collider::corners(Vec2* into) const {
    const Placement& placement = object.placement();
    if (shape->points.empty()) {
        const Vec2 half = size * 0.5f;
        into[0] = placement.apply(offset - half);
        into[1] = placement.apply(offset + Vec2{half.x, -half.y});
        into[2] = placement.apply(offset + half);
        into[3] = placement.apply(offset + Vec2{-half.x, half.y});
        return 4;
    }
    const size_t count = std::min(shape->points.size(), mostCorners);
    for (size_t i = 0; i < count; ++i) into[i] = placement.apply(shape->points[i] + offset);
    return static_cast<int>(count);
}

Box Collider::bounds() const {
    if (!shape->points.empty()) return polygonBounds();
    const Placement& placement = object.placement();
    const Vec2 centre = placement.apply(offset);
    const float x = std::abs(size.x * placement.scale.x) / 2, y = std::abs(size.y * placement.scale.y) / 2;
    const float cosine = std::abs(placement.cosine), sine = std::abs(placement.sine);
    const Vec2 half{x * cosine + y * sine, x * sine + y * cosine};
    return {centre.x - half.x, centre.y - half.y, centre.x + half.x, centre.y + half.y};
}

Box Collider::polygonBounds() const {
    Vec2 corner[mostCorners];
    const int count = corners(corner);
    Box box{corner[0].x, corner[0].y, corner[0].x, corner[0].y};
    for (int i = 1; i < count; ++i)
        box = {std::min(box.left, corner[i].x), std::min(box.bottom, corner[i].y), std::max(box.right, corner[i].x),
               std::max(box.top, corner[i].y)};
    return box;
}

List<Vec2> Collider::points() const {
    Vec2 corner[mostCorners];
    const int count = corners(corner);
    return List<Vec2>(corner, corner + count);
}

bool Collider::contains(Vec2 point) const {
    if (!bounds().contains(point)) return false;
    return uprightBox() || inside(points(), point);
}

bool Collider::overlaps(const Collider& other) const {
    if (uprightBox() && other.uprightBox()) return bounds().overlaps(other.bounds());
    static Vec2 own[mostCorners], others[mostCorners];  // clearing them would take longer than the test
    const Polygon p(own, corners(own)), q(others, other.corners(others));
    return inside(p, q[0]) || inside(q, p[0]) || edgesCross(p, q);
}

}  // namespace engine
