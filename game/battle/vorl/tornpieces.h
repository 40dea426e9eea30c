#pragma once

#include "engine/engine.h"

namespace battle {

// Pieces that are torn out of `obje` and fly to `targetpos` as children of `objme`. They are only a look:
// tipe "vorl" gives the bricks of Nebular's jaw and holes, "pet" the motes of a saucer's beam.
void createspacejawrock(Object& obje, Vec3 targetpos, std::string_view tipe, Object& objme);

}  // namespace battle
