#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The area to the left of the den. Its board shows no quests yet: there is only the way back.
class QuestBoard : public DenRoom {
public:
    static constexpr bool locked = true;  // no badge lures the player to it

    void loadquests();
    void hidequests();

private:
    NEEDED_PART(btnquesttoidle);
};

}  // namespace den
