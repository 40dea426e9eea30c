#pragma once

#include "engine/engine.h"

namespace ui {

// A vorl in one of its skins: the battle's own rig at rest, without anything that acts.
// It stands on this object's origin and is drawn in its layer. tables/mannequins.yaml fits it.
class mannequin : public Component {
public:
    void show(int vorl, int skin);
    void fall();  // lies as the vorl does after its fall in battle

private:
    void enabled() override;  // what is hidden forgets its states, and some of the clothes are states
    void dress();

    Obj figure;
    int shownVorl = -1, shownSkin = -1;
};

}  // namespace ui
