#pragma once

#include "engine/engine.h"

namespace battle {

// Cracks and breaks any house along the lines of content/tables/fracture.yaml, out of its own picture.
class Fracture {
public:
    static int cracksAt(float hurt);              // `hurt` is the lost share of its hit points
    static void crack(Object& house, int count);  // none makes it whole again
    static void breakUp(Object& house);           // before its picture becomes the ruin's
};

}  // namespace battle
