#pragma once

#include "game/den/upgradescript.h"

namespace den {

// Strokes and taps fill a bar; a full one makes the baby happier.
class Petting : public DenRoom {
public:
    FIELD(bool, onpetted, false);
    FIELD(float, happybarmeter, 0);  // 0 to 100
    NEEDED_PART(btnvorlhappy);       // petting is possible while its collider is on

    void begin();
    void vorlpetted();
    void vorlunpetted();
    void gopetvorl();

private:
    void petgo();
    void happybartimer();
    void stroke();
    void drain();
    void happybarmeterfinal();
    void createheart(int jum);

    NEEDED_PART(mchappybarmader);
    NEEDED_PART(mchappybar);  // covers the empty part
    Vec2 pospettednow;
    int happybarmetertobye = 0, heartcounter = 0;  // in steps of the bar
};

}  // namespace den
