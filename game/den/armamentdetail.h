#pragma once

#include "game/den/armamentplaces.h"
#include "game/den/upgradescript.h"

namespace den {

// The panel for one armament, or for the next locked slot: where points are spent, and armaments move or go free.
// Each operation does nothing unless the open panel offers it.
class ArmamentDetail : public DenRoom {
public:
    void openpreinvdetail(int ke, const std::string& tipeinv);
    void upgradepet();
    void equipthepet();
    void unequipthepet();
    void warningrelease();
    void yesrelease();
    void norelease();
    void closepetdesc();
    void showWhatCanBeBought();

private:
    enum class From { slot, inv, equip };

    void openpetinvdetail();
    void drawLockedSlot();
    void drawArmament();
    ArmamentPlaces selected() const;
    std::optional<int> price() const;  // none at the last level
    bool affordable() const;
    bool shows(From from) const { return mcpetdesc->active() && petselectedfrom == from; }

    NEEDED_PART(mcpetdesc);
    NEEDED_PART(mcpetdescthumb);
    NEEDED_PART(mcpetdescslotsymbol);
    NEEDED_PART(txtpetdescname);
    NEEDED_PART(txtpetdesccost);
    NEEDED_PART(txtpetdescdesc);
    NEEDED_PART(btnupgradepet);
    NEEDED_PART(btnequippet);
    NEEDED_PART(btnunequippet);
    NEEDED_PART(btnreleasepet);
    NEEDED_PART(txtfullslot);
    NEEDED_PART(fxpetupgraded);
    NEEDED_PART(mcpetwarning);
    From petselectedfrom = From::slot;
    int petselectedno = 0;  // a slot, or a place in the whole store
};

}  // namespace den
