#include "game/state/lighting.h"

namespace state {

// Puts the partner's lights out when the program ends.
class onkillme : public Component {
    void quitting() override { Lighting::stoplumvik(); }
};
COMPONENT(onkillme);

}  // namespace state
