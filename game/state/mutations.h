#pragma once

#include "engine/engine.h"

#include "game/state/levelrow.h"

namespace state {

// The numbers of each vorl's eleven mutations, from tables/mutations. Prices are the den's business.
struct Mutations {
    List<List<LevelRow>> mutationnumba, mutationnumba2;  // [vorl][mutation][level]
    List<List<int>> starting;                            // [vorl]: those that a new vorl has

    // Of the vorl being played, at the level that it has. The values are Missing unless it owns the mutation.
    float value(int mutation) const;
    float value2(int mutation) const;

    void load();
};

}  // namespace state
