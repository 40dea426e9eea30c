#pragma once

#include "engine/engine.h"

namespace ui {
class SecretPopups;
}

namespace frontend {

// The scene "customize", a dressing room in which the vorl in use buys skins and puts them on.
class shopscript : public Component {
    Rooms rooms;

public:
    shopscript();

    FIELD(int, panelpage, 0);

    void nextskin(int ke);
    void previewthisskin(int ke);
    void purchaseskin(int ke);
    void equipskin(int ke);
    void awesomeskin();

    void loadoption();
    void closeoptions();
    void showwarning() { showOnly(mcwarning); }
    void loadoptionsvolume();

private:
    void start() override;
    void loadpanel();
    void cekboughtallskin();
    void updatepts();
    void showOnly(const Obj& panel);

    ui::SecretPopups& popups;
    NEEDED_PART(soundbgm);
    PARTS(mcshoppanel);
    NEEDED_PART(mcwornskin);  // before the mirror
    NEEDED_PART(txtpage);
    NEEDED_PART(btnprevpage);
    NEEDED_PART(btnnextpage);
    NEEDED_PART(txtpts);
    NEEDED_PART(mcpreview);
    NEEDED_PART(mcskinads);
    NEEDED_PART(txtskinname);
    NEEDED_PART(txtskineffect);
    NEEDED_PART(mcpreviewdone);  // the price and btnbuypts
    NEEDED_PART(btnbuypts);
    NEEDED_PART(txtcostpts);
    NEEDED_PART(mcbuyed);
    NEEDED_PART(btnoption);
    NEEDED_PART(mcuiblack);
    NEEDED_PART(mcoptionsmenumobilemader);
    NEEDED_PART(mcoptionsmenumobile);
    NEEDED_PART(mcwarning);
};

}  // namespace frontend
