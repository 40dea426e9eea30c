#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The lab's figures of the vorl: what its level and mutations give it. The battle has sums of its own.
class StatsPanel : public DenRoom {
public:
    NEEDED_PART(mcvorlstats);

    void showvorlstats();

private:
    PARTS(mcstatlist);  // health, the vorl's resource, and four of its own
    NEEDED_PART(mcstatsportrait);
    NEEDED_PART(txtvorlstatslvl);
    NEEDED_PART(txtvorlstatsexp);
    NEEDED_PART(mcstatsexpbar);
};

}  // namespace den
