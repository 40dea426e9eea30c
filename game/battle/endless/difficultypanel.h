#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The sign that drops at each checkpoint of an endless run and counts up to the new percentage.
class DifficultyPanel : public Component {
public:
    void announce(int oldPercent);
    void countdifficultynow() { counting = true; }
    void count();

private:
    void write() const;

    NEEDED_PART(mcdifficultyincreased);
    NEEDED_PART(txtdifficultyincreased2);
    bool counting = false;
    int difficultycurrtext = 0, difficultytextphasecd = 10;
};

}  // namespace battle
