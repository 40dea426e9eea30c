#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Puts the selected language on the scene's fixed labels (content/tables/battlelabels.tsv).
// A label that its own room has filled is left alone.
class Labels : public Room {
public:
    void reloadlanguage() const;
};

}  // namespace battle
