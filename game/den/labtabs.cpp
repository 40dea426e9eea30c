#include "game/den/labtabs.h"

#include "game/den/mutationlab.h"
#include "game/ui/btnscript.h"
#include "game/ui/secretpopups.h"

namespace den {

void LabTabs::begin() { ui::setAvailable(*btnvorlmutations, false); }

void LabTabs::open(LabTab tab) {
    mutationarmamenttype = tab;
    den().lab.hidemutationbtn();
    mcmutationparent->setActive(tab == LabTab::mutation);
    mcuiarmament->setActive(tab == LabTab::armament);
    mcbestiary->setActive(tab == LabTab::bestiary);
    btnmutationbacktoidle->show();
    den().popups.buttonsBelow = true;
    enable(true);
}

void LabTabs::hide() {
    open(LabTab::mutation);
    enable(false);  // they stay in sight while the camera leaves
    btnmutationbacktoidle->hide();
    den().popups.buttonsBelow = false;
}

void LabTabs::enable(bool enabled) {
    if (!enabled) enableColliders({btnvorlmutations, btnvorlarmament, btnbestiary}, false);
    else {
        ui::setAvailable(*btnvorlmutations, mutationarmamenttype != LabTab::mutation);
        ui::setAvailable(*btnvorlarmament, mutationarmamenttype != LabTab::armament);
        ui::setAvailable(*btnbestiary, mutationarmamenttype != LabTab::bestiary);
    }
    enableColliders({btnmutationbacktoidle, btnvorlstats, btncustomize}, enabled);
}

}  // namespace den
