#include "game/battle/loop/draworder.h"

#include "game/battle/bosses/fight.h"

namespace battle {

int orderAtHeight(float y) { return ceilwhole(y * -100 + 10000); }

void sortthis(Object& obj) { obj.setOrder(orderAtHeight(obj.y())); }

bool facesABoss() { return battle->fight.onbossfight || BossRow::current().arena == BossRow::wholeStage; }

void passBehindFaces(Object& object, int order) {
    object.setSortingLayer("behind faces");
    object.setOrder(order);
}

void passBehindBosses(Object& object) {
    constexpr int overTheRoad = 950;  // its marks and its shadows
    object.setSortingLayer("vorl back");
    if (object.order() < overTheRoad) object.setOrder(overTheRoad);
}

}  // namespace battle
