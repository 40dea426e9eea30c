#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Counts what the vorl does towards its quests and the secrets, and the hydrants that spout.
// The tutorial counts for nothing.
class Feats : public Room {
public:
    FIELD(int, hydrantnumba, 0);

    void cekquest(int ke, int kuranger);
    void addsecret(int ke, int jum);
    void hydrantgo(int ke);
};

}  // namespace battle
