#pragma once

#include "engine/engine.h"

#include <optional>

namespace battle {

// A row of content/tables/unitarrivals.yaml: how units of some kinds enter the battle.
// Kinds without one take their place in, on or before their host.
struct UnitArrival {
    static const UnitArrival& of(int kind);

    std::optional<Vec3> place() const;  // a fresh draw; none when the host decides

    Data x, y;
    std::string mounts, first, up;
    bool street = false, hittable = false, turned = false, hunter = false;
};

}  // namespace battle
