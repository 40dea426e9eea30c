#include "game/battle/units/elbowroom.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/setup/pools.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/fanout.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"

#include <utility>

namespace battle {

COMPONENT(elbowroom);

namespace {

constexpr float shuffle = 0.012f;  // units a frame
constexpr float narrowest = 0.3f, widest = 0.5f;
constexpr Vec2 file[]{{0, 0}, {1, 0}, {-1, 0}, {2, 0}, {0.5f, -0.3f}, {-2, 0}, {1.5f, -0.3f}, {-1.5f, -0.3f}};
constexpr Vec2 flock[]{{0, 0}, {0.8f, -1}, {-0.7f, 0.9f}, {1.2f, 0.6f}, {-0.9f, -1}, {1.8f, -0.4f}, {0.2f, 1.5f}};
constexpr Vec2 squadron[]{{0, 0}, {1, -0.6f}, {-1, 0.6f}, {0.6f, 1}, {-0.6f, -1}};
constexpr float overlap = 0.45f;  // of its box: the middle of the drawing still lies on it

bool flies(const humanscript& unit) { return unit.tipeIsOneOf({"wingsaur", "rocketter", "angellazer", "angelblitz"}); }

bool keepsItsPost(const humanscript& unit) {
    return unit.behavior.starts_with("window") || unit.behavior.find("roof") != std::string::npos;
}

}  // namespace

Vec2 elbowroom::amongFighters(const humanscript& self) const {
    if (keepsItsPost(self) || self.beingPulled()) return {};
    const bool flying = flies(self);
    const float room = flying ? widest : std::clamp(0.7f * object.sprite().width(), narrowest, widest);
    const Vec3 here = object.position();
    const int rank = FanOut::rank(object, battle->crowd.humanlist, [&](const Object& other) {
        return (other.position() - here).xy().length() < room && other.find<elbowroom>();
    });
    const Vec2 place = flying ? flock[rank % std::size(flock)] : file[rank % std::size(file)];
    return {place.x * room, place.y * room};
}

Vec2 elbowroom::amongMachines() const {
    if (!object.collider().enabled()) return {};
    const Box box = object.collider().bounds();
    const Vec2 room{overlap * box.width(), overlap * box.height()};
    const Vec3 here = object.position();
    const int rank = FanOut::rank(object, battle->pools.buildinglist, [&](const Object& other) {
        const Vec3 away = other.position() - here;
        return std::abs(away.x) < room.x && std::abs(away.y) < room.y && other.find<elbowroom>();
    });
    const Vec2 place = squadron[rank % std::size(squadron)];
    return {place.x * room.x, place.y * room.y};
}

Vec2 elbowroom::wantedShift() const {
    const humanscript* fighter = object.find<humanscript>();
    return fighter ? amongFighters(*fighter) : amongMachines();
}

// Who dives at a vorl that is all face is drawn round its rim.
Vec2 elbowroom::offTheFace(const humanscript& self) const {
    constexpr float rim = 1.4f;
    if (self.tipe != "angelblitz" || !battle->mcvorl || !Moves::current().allFace) return {};
    const float side = object.scale().x < 0 ? -1 : 1;  // a shift is mirrored with its object
    const Vec2 middle = theVorl().mcbody->position().xy() + Vec2{0, Moves::current().faceMiddle};
    const Vec2 away = object.position().xy() + Vec2{side * shift.x, shift.y} - middle;
    const float length = away.length();
    if (length == 0 || length > rim) return {};
    const float out = rim / length - 1;
    return {side * out * away.x, out * away.y};
}

void elbowroom::picture() {
    float step = shuffle * (World::frame() - std::exchange(drawnAt, World::frame()));
    if (!battle) return;
    const humanscript* fighter = object.find<humanscript>();
    const bool trodden = fighter && fighter->behavior == "dead" && fighter->iminwhere == "street";
    if (trodden && !std::exchange(lies, true)) step = widest * std::size(file);  // at once, under the foot
    else if (fighter ? fighter->dead : object.get<buildingscript>().hp <= 0) return;
    FanOut::shuffle(shift, wantedShift(), step);
    const Vec2 seen = fighter ? shift + offTheFace(*fighter) : shift;
    object.pose().shiftX = seen.x;
    object.pose().shiftY = seen.y;
}

}  // namespace battle
