#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The baby vorl. It stands in its nest; it cannot be fed, petted or cleaned up after yet.
class Pet : public DenRoom {
public:
    NEEDED_PART(mcvorlbaby);
    NEEDED_PART(mcuitama);
    NEEDED_PART(btnvorlhappy);

    void loaduitama() {}
    void loadselisihwaktu() {}
};

}  // namespace den
