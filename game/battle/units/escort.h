#pragma once

#include "game/battle/units/humanscript.h"

namespace battle {

// How allies stay with the vorl, on foot and on the pallet, and the icons that count them.
// Each step ends in the behaviour `then` once the ally has arrived.
struct Escort {
    static float rear();  // farther back an ally turns round, unless it rides
    // The "gofront" states.
    static bool leftBehind(const humanscript& self);  // never on the pallet
    static void goFront(humanscript& self, const char* then);
    static void goFront(humanscript& self, const char* then, float lead);

    // Everybody comes along on the pallet.
    static constexpr float palletSpeed = 0.1f;  // an ally's own speed from then on
    static void blinkallningentopallet();
    static void takeAboard(humanscript& ally);
    static void seat(humanscript& self, float ahead, float y);  // for an `Ally::board`
    static float deck();                                        // the height of the soles of those who stand

    // The "gomama" states: at its own pace back to the left, or from either side.
    static void goBack(humanscript& self, const char* then);
    static void goHome(humanscript& self, const char* then);
    static bool rides(const humanscript& self);
    static bool missesTheRide(const humanscript& self);  // on the pallet, but the vorl does not take it along
    static void letRidersOff();                          // they would vanish with the vorl's body

    static int counted();  // those of `summonlist` that count towards `paracmax`
    static void updateparacslot();
};

}  // namespace battle
