#pragma once

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/pools.h"

namespace tests {

inline bool gridMeets(const Object& building, Vec3 centre, float range) {
    const Vec3 at = building.position();
    const Sprite& picture = building.sprite();
    const Box box{at.x - picture.width() / 2, at.y, at.x + picture.width() / 2, at.y + picture.height()};
    for (float x = centre.x - range; x <= centre.x + range; x += 0.1f)
        for (float y = centre.y - range; y <= centre.y + range; y += 0.1f)
            if (box.contains({x, y})) return true;
    return false;
}

// The buildings that a zap touches, found by visiting every point of its square.
inline List<Obj> zapByGridWalk(Vec3 centre, float range) {
    List<Obj> found;
    for (const Obj& building : battle::battle->pools.buildinglist) {
        if (!building || building->x() >= battle::battle->view.mcfogofwar->x()) continue;
        const auto& script = building->get<battle::buildingscript>();
        if (script.hp >= 1 && !script.invulnerable && gridMeets(*building, centre, range)) found.add(building);
    }
    return found;
}

}  // namespace tests
