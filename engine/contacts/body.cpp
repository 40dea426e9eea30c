#include "engine/contacts/body.h"

#include "engine/contacts/collider.h"
#include "engine/contacts/contacts.h"

namespace engine {
namespace {

constexpr float earthGravity = 9.81f;
constexpr float sinkIn = 0.01f;        // so that a trigger that has landed touches its floor
constexpr float catchDepth = 0.6f;     // a piece that starts a little below its lane still lands on it
constexpr float slowestBounce = 0.7f;  // units a second
constexpr float spinPerSpeed = -140;   // degrees for each unit flown

void interruptAll(Object& object) {
    if (object.hasCollider()) object.collider().interrupt();
    for (Object* child : object.inside())
        if (!child->hasBody()) interruptAll(*child);
}

}  // namespace

Body::Body(Object& object, const Settings& settings)
    : gravity(settings.gravity),
      fixed(settings.fixed),
      object(object),
      bounce(settings.bounce),
      tumbles(settings.tumbles),
      simulates(settings.simulated) {
    if (object.active()) Contacts::enrol(*this);
}

Body::~Body() { Contacts::drop(*this); }

void Body::setSimulated(bool simulated) {
    if (simulates && !simulated) interruptAll(object);
    simulates = simulated;
}

void Body::fall(const std::vector<std::pair<Box, Layer>>& floors) {
    if (rests && velocity == Vec2{} && object.localPosition().xy() == restingPlace) return;
    rests = false;
    velocity.y -= earthGravity * gravity * frameSeconds;
    if (velocity == Vec2{} && spin == 0) return;
    object.moveBy(velocity.x * frameSeconds, velocity.y * frameSeconds);
    const float turning = spin == 0 && tumbles ? velocity.x * spinPerSpeed : spin;
    if (turning != 0) object.rotateBy(turning * frameSeconds);
    if (velocity.y > 0 || !object.hasCollider() || !object.collider().enabled()) return;

    const Box own = object.collider().bounds();
    for (const auto& [floor, layer] : floors) {
        if (own.right < floor.left || own.left > floor.right || own.bottom > floor.top - sinkIn) continue;
        if (own.bottom < floor.bottom - catchDepth || !Contacts::meet(object.layer, layer)) continue;
        return land(floor.top - sinkIn, own.bottom);
    }
}

void Body::land(float floorY, float bottomY) {
    // No higher than this step took it down: a piece that was already lower must not jump.
    object.moveBy(0, std::min(floorY - bottomY, -velocity.y * frameSeconds));
    velocity = {velocity.x * 0.55f, -velocity.y * bounce};
    spin *= 0.5f;
    if (velocity.y >= slowestBounce) return;
    velocity = {};
    spin = 0;
    rests = true;
    restingPlace = object.localPosition().xy();
}

}  // namespace engine
