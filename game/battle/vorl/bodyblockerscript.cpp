#include "game/battle/loop/walking.h"

namespace battle {

// The vorl's bumper: it meets a house before the body does, while the house is within reach of the
// claw. Checkpoints are left to the body, so that each is reported once.
class bodyblockerscript : public Component {
    void entered(Object& other) override {
        if (listening() && !other.nameHas("mccheckpoints")) battle->walking.cekvorlbodyblocked(other);
    }

    void left(Object& other) override {
        if (listening()) battle->walking.cekvorlbodynotblocked(other);
    }

    static bool listening() { return battle && !battle->walking.kicked(); }
};

COMPONENT(bodyblockerscript);

}  // namespace battle
