// The two ways in which a companion's shot leaves. One that is both turned and mirrored would point backwards.
#pragma once

#include "game/battle/armaments/armamentscript.h"
#include "game/battle/loop/angles.h"
#include "game/battle/shots/hitcolliderscript.h"

namespace battle {

inline constexpr int nearestLane = 3;

inline hitcolliderscript& aimed(const Template& kind, const Armament::Shot& shot, float speed) {
    auto& attack = spawn(kind, shot.from).get<hitcolliderscript>();
    attack.head(shot.from, shot.aim, speed);
    attack.dotoroad = nearestLane;
    return attack;
}

inline hitcolliderscript& mirrored(const Template& kind, const Armament::Shot& shot, float speed) {
    hitcolliderscript& attack = aimed(kind, shot, speed);
    attack.object.setScaleX(shot.self.facing == "right" ? 1 : -1);
    return attack;
}

inline hitcolliderscript& turned(const Template& kind, const Armament::Shot& shot, float speed) {
    hitcolliderscript& attack = aimed(kind, shot, speed);
    attack.object.setRotation(askangle(shot.from, shot.aim));
    return attack;
}

}  // namespace battle
