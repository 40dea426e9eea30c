#pragma once

#include "game/battle/cityobjects/match.h"

namespace battle {

// What a shot of the city does beyond its damage, by its name: `hits` in content/tables/bullets.yaml.
struct ShotHits {
    static const ShotHits& table();
    Match lasting, heavy, shocks, stars, kicks, pushes;
};

}  // namespace battle
