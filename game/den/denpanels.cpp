/*
 * Opens and closes the panels that lie over the den, and sets the volume of its music. open and
 * close work as a pair on the dim layer and the options button, which the rooms share, so one
 * panel has to be closed before the next is opened. Leaving the options or the den saves first.
 */
#include "game/den/denpanels.h"

#include "game/den/citymap.h"
#include "game/den/dencamera.h"
#include "game/den/piles.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"
#include "game/ui/clicks.h"
#include "game/ui/knobs.h"
#include "game/ui/transition.h"

namespace den {

using state::splashscript;

RELAY(upgradescript, loadoption) { self.panels.loadoption(); }
RELAY(upgradescript, closeoption) { self.panels.closeoption(); }
RELAY(upgradescript, loadoptionsvolume) { self.panels.loadoptionsvolume(); }
RELAY(upgradescript, updatebgmsound) { self.panels.updatebgmsound(); }
RELAY(upgradescript, showexitwarning) { self.panels.showexitwarning(); }
RELAY(upgradescript, cancelwarningexit) { self.panels.cancelwarningexit(); }
RELAY(upgradescript, toselection) { self.panels.toselection(ui::Clicks::word(call)); }
RELAY(upgradescript, tutorialok) { self.panels.tutorialok(); }
RELAY(upgradescript, showpumpkininfo) { self.panels.showpumpkininfo(); }
RELAY(upgradescript, tutorialpumpkinok) { self.panels.tutorialpumpkinok(); }

static std::string aboutTheBaby() {
    const std::string& name = splashscript::texts.vorlname[splashscript::handover.vorlused];
    return state::replaceAll(splashscript::getinterfacetext(241), "[vorlname]", name);
}

void DenPanels::begin() {
    txtbtntutorial2->setText(aboutTheBaby());
    // The volume is set before the music starts, so that it does not begin at another loudness.
    updatevorlvolbgm();
    soundbgm->sound().play();
}

void DenPanels::open(Object& panel) {
    btnupgradesetting->hide();
    mcuiblack->show();
    panel.show();
}

void DenPanels::close(Object& panel) {
    panel.hide();
    mcuiblack->hide();
    splashscript::nohittingblack();
    btnupgradesetting->show();
}

void DenPanels::loadoption() {
    open(*mcoptionsmobile);
    ui::Knobs::loadoptionsvolume(*mcoptionsvolumemobile);
}

void DenPanels::closeoption() {
    // Saves what was changed while the options were open.
    den().prepsavegame();
    close(*mcoptionsmobile);
}

void DenPanels::loadoptionsvolume() {
    ui::Knobs::loadoptionsvolume(*mcoptionsvolumemobile);
    updatevorlvolbgm();
}

void DenPanels::updatevorlvolbgm() {
    soundbgm->sound().volume = splashscript::settings.vorlvolbgm / 100;
    // Derived from the volume set in the line above, so the order matters.
    den().piles.soundbgmcleaning->sound().volume = soundbgm->sound().volume * splashscript::tuning.soundbalancer;
}

void DenPanels::updatebgmsound() {
    soundbgm->sound().volume = splashscript::settings.vorlvolbgm / 100 * splashscript::tuning.soundbalancer;
}

void DenPanels::showexitwarning() {
    // Hidden directly and not through close, so the dim layer stays under the warning. Cancelling
    // goes through loadoption, which opens the options again.
    mcoptionsmobile->hide();
    mcwarningexit->show();
}

void DenPanels::cancelwarningexit() {
    mcwarningexit->hide();
    loadoption();
}

void DenPanels::toselection(const std::string& tujuan) {
    den().prepsavegame();
    mcoptionsmobile->hide();
    ui::Transition::leave(tujuan);
}

void DenPanels::loadtutorial() {
    // open takes away the options button but not the other idle buttons, so these are hidden here;
    // tutorialok brings them back through loadidle.
    den().camera.hideIdleButtons();
    open(*mctutorial);
}

void DenPanels::tutorialok() {
    close(*mctutorial);
    den().camera.loadidle();
}

void DenPanels::showpumpkininfo() {
    // The detail and the explanation share the dim layer. Closing the detail second would take the
    // layer away from under the explanation.
    den().map.cancelcity();
    open(*mcpumpkintutorial);
}

void DenPanels::tutorialpumpkinok() {
    close(*mcpumpkintutorial);
    // Fills the detail from the start, so the pumpkin level goes back to the first one.
    den().map.loadthiscity(state::Stage::halloween);
}

}  // namespace den
