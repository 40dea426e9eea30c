#include "game/battle/units/elbowroom.h"

#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"

#include <utility>

namespace battle {

COMPONENT(elbowroom);

namespace {

constexpr float shuffle = 0.012f;  // units a frame
constexpr float narrowest = 0.3f, widest = 0.5f;
constexpr Vec2 file[]{{0, 0}, {1, 0}, {-1, 0}, {2, 0}, {0.5f, -0.3f}, {-2, 0}, {1.5f, -0.3f}, {-1.5f, -0.3f}};
constexpr Vec2 flock[]{{0, 0}, {0.8f, -1}, {-0.7f, 0.9f}, {1.2f, 0.6f}, {-0.9f, -1}, {1.8f, -0.4f}, {0.2f, 1.5f}};

bool flies(const humanscript& unit) { return unit.tipeIsOneOf({"wingsaur", "rocketter", "angellazer", "angelblitz"}); }

bool keepsItsPost(const humanscript& unit) {
    return unit.behavior.starts_with("window") || unit.behavior.find("roof") != std::string::npos;
}

}  // namespace

Vec2 elbowroom::wantedShift() const {
    const humanscript& self = object.get<humanscript>();
    if (keepsItsPost(self) || self.beingPulled()) return {};
    const bool flying = flies(self);
    const float room = flying ? widest : std::clamp(0.7f * object.sprite().width(), narrowest, widest);
    const Vec3 here = object.position();
    size_t rank = 0;
    for (const Obj& older : battle->crowd.humanlist) {
        if (!older) continue;
        if (&*older == &object) break;
        if ((older->position() - here).xy().length() < room && older->find<elbowroom>()) ++rank;
    }
    const Vec2 place = flying ? flock[rank % std::size(flock)] : file[rank % std::size(file)];
    return {place.x * room, place.y * room};
}

void elbowroom::picture() {
    const float step = shuffle * (World::frame() - std::exchange(drawnAt, World::frame()));
    if (!battle || object.get<humanscript>().dead) return;
    const Vec2 wanted = wantedShift();
    Pose& pose = object.pose();
    pose.shiftX += std::clamp(wanted.x - pose.shiftX, -step, step);
    pose.shiftY += std::clamp(wanted.y - pose.shiftY, -step, step);
}

}  // namespace battle
