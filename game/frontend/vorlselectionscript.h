#pragma once

#include "engine/engine.h"

namespace frontend {

class Lore;
class SelectionPanels;
class SelectionSky;

// The screen on which a run begins: three acts of three vorls, and the chosen one's summary.
// Only its options save.
class vorlselectionscript : public Component {
    Rooms rooms;

public:
    vorlselectionscript();

    SelectionSky& sky;        // the acts' backdrops
    SelectionPanels& panels;  // options, quit warning, statistics
    Lore& lore;

    FIELD(int, actselected, 0);
    FIELD(int, vorlselected, 0);

    void nextact(int ke);
    void selectthisvorl(int ke, bool gosound);
    void cancelselectthisvorl();
    void playthisvorl();
    void loadthislore();
    void cancellore();

private:
    void start() override;
    void update() override;
    void loadact();
    void loadvorlpanel();
    void showSummary(bool shown);
    void describe(int vorl);

    PARTS(mcpanellist);
    NEEDED_PART(mcactlogomader);
    NEEDED_PART(mcactlogo);
    NEEDED_PART(btnnextact);
    NEEDED_PART(btnprevact);
    NEEDED_PART(btnmainmenu);
    NEEDED_PART(mcvorlselectedmader);
    NEEDED_PART(mcvorlselected);
    NEEDED_PART(mctextsummary);
    NEEDED_PART(txtname);
    NEEDED_PART(txttitle);
    NEEDED_PART(txtlvl);
    NEEDED_PART(txtdesc);
    NEEDED_PART(txtdiff);
    NEEDED_PART(mcdiff);
    NEEDED_PART(btnannihilate);
    NEEDED_PART(btnlore);
    NEEDED_PART(btncancel);
    List<std::string> vorlname, vorltitle, vorldesc;
};

}  // namespace frontend
