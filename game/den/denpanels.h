#pragma once

#include "game/den/upgradescript.h"

namespace den {

// What opens over any area of the den: the options, the quit warning and the two explanations.
// The areas borrow its dim layer for their details.
class DenPanels : public DenRoom {
public:
    NEEDED_PART(btnupgradesetting);

    void begin();
    void open(Object& panel);  // over the dim layer, without the options button
    void close(Object& panel);

    void loadoption();
    void closeoption();
    void loadoptionsvolume();
    void updatebgmsound();
    void showexitwarning();
    void cancelwarningexit();
    void toselection(const std::string& tujuan);

    void loadtutorial();
    void tutorialok();
    void showpumpkininfo();
    void tutorialpumpkinok();

private:
    void updatevorlvolbgm();

    NEEDED_PART(mcuiblack);
    NEEDED_PART(mcoptionsmobile);
    NEEDED_PART(mcoptionsvolumemobile);
    NEEDED_PART(mcwarningexit);
    NEEDED_PART(mctutorial);
    NEEDED_PART(txtbtntutorial2);
    NEEDED_PART(mcpumpkintutorial);
    NEEDED_PART(soundbgm);
};

}  // namespace den
