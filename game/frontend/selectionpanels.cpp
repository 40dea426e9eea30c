#include "game/frontend/selectionpanels.h"

#include "game/frontend/vorlselectionscript.h"
#include "game/state/splashscript.h"
#include "game/ui/btnscript.h"
#include "game/ui/knobs.h"

namespace frontend {

using state::splashscript;

static constexpr int counters = 19, countersAPage = 8, firstCounterText = 497;

RELAY(vorlselectionscript, loadoption) { self.panels.loadoption(); }
RELAY(vorlselectionscript, loadoptionsvolume) { self.panels.loadoptionsvolume(); }
RELAY(vorlselectionscript, showwarning) { self.panels.showwarning(); }
RELAY(vorlselectionscript, cancelwarningexit) { self.panels.loadoption(); }
RELAY(vorlselectionscript, loadstats) { self.panels.loadstats(); }
RELAY(vorlselectionscript, nextstats) { self.panels.nextstats(call.number); }
RELAY(vorlselectionscript, closeoptions) { self.panels.closeoptions(); }

void SelectionPanels::playMusic() {
    loadoptionsvolume();
    soundbgm->sound().play();
}

void SelectionPanels::showOnly(const Obj& panel) {
    for (const Obj& one : {mcoptionsmenumobile, mcwarning, mcdestroystat}) one->setActive(one == panel);
    mcuiblack->setActive(static_cast<bool>(panel));
    btnoption->setActive(!panel);
    btnoptionstat->setActive(!panel);
}

void SelectionPanels::loadoption() {
    showOnly(mcoptionsmenumobile);
    loadoptionsvolume();
}

void SelectionPanels::loadoptionsvolume() {
    soundbgm->sound().volume = splashscript::settings.vorlvolbgm / 100;
    ui::Knobs::loadoptionsvolume(*mcvolumes);
}

void SelectionPanels::showwarning() { showOnly(mcwarning); }

void SelectionPanels::closeoptions() {
    if (mcoptionsmenumobile->active()) splashscript::savegame();
    showOnly({});
    splashscript::nohittingblack();
}

void SelectionPanels::loadstats() {
    showOnly(mcdestroystat);
    statsdestroypage = 0;
    loadstatdestroy();
}

void SelectionPanels::nextstats(int ke) {
    statsdestroypage += ke;
    loadstatdestroy();
}

void SelectionPanels::loadstatdestroy() {
    const int first = statsdestroypage * countersAPage;
    for (int row = 0; row < countersAPage; ++row) {
        const int counter = first + row;
        const bool exists = counter < counters;
        txtdestroystats1[row]->setText(exists ? splashscript::getinterfacetext(firstCounterText + counter) : "");
        txtdestroystats2[row]->setText(exists ? numText(splashscript::progress.vorlstatsofdestruction[counter]) : "");
    }
    ui::setAvailable(*btnprevstat, statsdestroypage > 0);
    ui::setAvailable(*btnnextstat, first + countersAPage < counters);
}

}  // namespace frontend
