#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The den's decorations and stickers. None is shown or sold yet.
class Decorations : public DenRoom {
public:
    void loadvorldecorvisual() {}
    void loaddecorsticker() {}
};

}  // namespace den
