#pragma once

#include "game/den/upgradescript.h"

namespace den {

// The lab's page with the vorl's five slots and its store.
class ArmamentTab : public DenRoom {
public:
    static constexpr int cellsPerPage = 5;

    FIELD(int, petpageindex, 0);

    void loadprevorlarmament();
    void nextpet(int ke);
    void showvorlarmament();
    void cekifpetavailable();
    void enableButtons(bool enabled);

private:
    void drawSlot(int slot);
    void drawCell(int cell);

    PARTS(mcpetslots);
    PARTS(mcpetcells);
    NEEDED_PART(btnnextpet);
    NEEDED_PART(btnprevpet);
    NEEDED_PART(txtpetpage);
    NEEDED_PART(mcnewpet);
    NEEDED_PART(txtwhereeggsare);
};

}  // namespace den
