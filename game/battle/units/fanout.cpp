#include "game/battle/units/fanout.h"

namespace battle {

Vec2 FanOut::Rows::place(int rank) const {
    const int column = rank % columns, row = rank / columns % rows;
    return {spacing.x * (column + 0.5f * (row % 2)), spacing.y * row};
}

void FanOut::shuffle(Vec2& shift, Vec2 place, float pace) {
    shift.x += std::clamp(place.x - shift.x, -pace, pace);
    shift.y += std::clamp(place.y - shift.y, -pace, pace);
}

void FanOut::draw(Object& self, Vec2 place, float pace) {
    Vec2 shift{self.posed().shiftX, self.posed().shiftY};
    shuffle(shift, place, pace);
    self.pose().shiftX = shift.x;
    self.pose().shiftY = shift.y;
}

Vec3 FanOut::asSeen(const Object& self, Vec3 point) { return point + Vec3{self.posed().shiftX, self.posed().shiftY}; }

}  // namespace battle
