#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The cloud on which the king looks in on Cloud Nine, to send his foot or his hand, and at last to come down himself.
class GodCloud : public Component {
public:
    enum CloudLook { away, arriving, leaving };
    enum KingLook { seated, standingUp, sendingFoot, sendingHand, afterFoot, afterHand, comingDown };

    NEEDED_PART(mcgodcloud);
    NEEDED_PART(mcgodcloudking);
    FIELD(float, godcloudtime, -1);  // seconds to the next visit; -1 when there will be none

    void bringTheKing();  // at the arena; a visit that still runs ends
    void determinegodcloudactivity();
    void kingcloudbye();
    void goactivateboss6();
    void godkinghand();
    void godfeetdone();
    void recallFootAndHand();  // without their reports

private:
    void start() override;
    void clock();
    void arrive();
    void resetgodcloudtime();
    void watchHand();
    void removeHand();
    void godhanddone();

    Obj hand;
    Routine handwait;
};

}  // namespace battle
