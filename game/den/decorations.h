#pragma once

#include "game/den/upgradescript.h"

namespace den {

// What the vorl has bought for its home, a piece a level, and the stickers that secrets have earned.
class Decorations : public DenRoom {
public:
    void begin();
    void loadvorldecorvisual(bool effect);  // with it, a new piece arrives in a shine

private:
    void present(const Obj& piece);
    void loaddecorsticker();

    NEEDED_PART(mcbgtype);
    PARTS(mcdecorsticker);
    Obj mcvorldecor;
};

}  // namespace den
