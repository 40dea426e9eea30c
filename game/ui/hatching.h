#pragma once

#include "engine/engine.h"

namespace ui {

// The egg on the score page: it drops in, bursts, and shows its armament with a star for each level.
class Hatching : public Room {
public:
    void hideArmament();
    void cekloadegg();  // nothing happens unless the battle found one

    bool storeFull = false;  // so the armament is lost, and the page says so

private:
    void dropEgg();
    void openEgg();
    void scatterShell(Object& egg);
    void lightNextStar();

    NEEDED_PART(mcscoreparent);
    NEEDED_PART(mcfound);
    NEEDED_PART(mcpetgot);
    NEEDED_PART(fxpetlight);
    NEEDED_PART(txtarmamentname);
    NEEDED_PART(txtbtnpetacquired);
    NEEDED_PART(mcpetstarbase);
    PARTS(mcegglist);
    PARTS(mcpetstar);
    int starsLit = 0;
};

}  // namespace ui
