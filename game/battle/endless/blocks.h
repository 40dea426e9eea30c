#pragma once

#include "game/battle/setup/layouts.h"

namespace battle {

// Ten lands of an endless run, drawn by the odds of tables/endless.yaml: an empty one, seven with buildings and
// defenders, an empty one, and the checkpoint.
struct EndlessBlock {
    List<List<int>> buildings;
    List<List<Layouts::Group>> groups;

    static EndlessBlock draw(int city, int level);
};

void recreateworld();  // appends one to the battle's lands

}  // namespace battle
