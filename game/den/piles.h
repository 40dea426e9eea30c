#pragma once

#include "game/den/upgradescript.h"

namespace den {

// What the baby leaves behind, and its cleaning up.
class Piles : public DenRoom {
public:
    NEEDED_PART(soundbgmcleaning);

    void begin();
    void pooptimer();  // starts the four seconds anew
    void hold() { poopwait.stop(); }
    void takeClicks(bool taken) const;  // not behind the shop
    void dustingthispoop(Object& clicked);
    void dustingdone(Object& effect);
    void finishDusting();

private:
    void dropIfDue();
    void storeCount() const;

    List<Obj> mcpooplist, mcdustinglist;
    int unlaid = 0;  // stored piles that wait for a later visit
    Routine poopwait;
};

}  // namespace den
