#include "game/den/questboard.h"

#include "game/den/dencamera.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace den {

RELAY(upgradescript, loadquests) { self.quests.loadquests(); }

void QuestBoard::loadquests() {
    den().camera.restAt(Area::quest);
    btnquesttoidle->show();
    state::splashscript::handover.newquestnotif = false;
}

void QuestBoard::hidequests() { btnquesttoidle->hide(); }

}  // namespace den
