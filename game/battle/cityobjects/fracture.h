#pragma once

#include "engine/engine.h"

namespace battle {

// Cracks and breaks any house along the lines of content/tables/fracture.yaml, out of its own picture.
class Fracture {
public:
    static int cracksAt(float hurt);                                      // `hurt` is the lost share of its hit points
    static void crack(Object& house, int count, const List<Obj>& marks);  // without either it is whole again
    static void breakUp(Object& house, bool rammed);                      // before its picture becomes the ruin's

    // For a house that is carried off piece by piece. `piece` is put where that one stood; its child `face` shows it.
    static int piecesOf(const Object& house);
    static void breakOff(const Object& house, int number, Object& piece, Object& face);
};

}  // namespace battle
