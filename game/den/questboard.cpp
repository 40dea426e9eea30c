#include "game/den/questboard.h"

#include "game/den/dencamera.h"
#include "game/den/denpanels.h"
#include "game/den/valuetexts.h"
#include "game/state/handover.h"
#include "game/state/secrets.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/btnscript.h"
#include "game/ui/parentscript.h"

#include <utility>

namespace den {

using state::splashscript;

static constexpr int noPrizeText = 378;

RELAY(upgradescript, loadquests) { self.quests.loadquests(); }
RELAY(upgradescript, loadquestdetail) { self.quests.loadquestdetail(); }
RELAY(upgradescript, cancelquestdetail) { self.quests.cancelquestdetail(); }
RELAY(upgradescript, loadsecret) { self.quests.openSecrets(); }
RELAY(upgradescript, nextsecret) { self.quests.nextsecret(call.number); }
RELAY(upgradescript, closesecret) { self.quests.closesecret(); }

void QuestBoard::loadquests() {
    den().camera.restAt(Area::quest);
    btnquesttoidle->show();
    enableButtons(true);
    den().panels.btnupgradesetting->show();
}

void QuestBoard::hidequests() {
    hideAll({btnquesttoidle, mcuiquests, mcuisecret});
    enableButtons(false);
}

void QuestBoard::enableButtons(bool enabled) { enableColliders({btnquesttoidle, btnquest, btnsecret}, enabled); }

void QuestBoard::loadquestdetail() {
    enableButtons(false);
    splashscript::handover.newquestnotif = false;
    den().panels.open(*mcuiquests);
    for (int slot = 0; slot < mcquestslist.size(); ++slot) {
        Object& row = *mcquestslist[slot];
        row.part("mcquestcompleted")->setActive(std::exchange(splashscript::handover.questcompletedfx[slot], 0) == 1);
        splashscript::setthisquestdetail(row.part("txtquestname"), row.part("txtquestprize"), row.part("mcquestsprize"),
                                         slot, row.part("mcquestbar"));
    }
}

void QuestBoard::cancelquestdetail() {
    enableButtons(true);
    den().panels.close(*mcuiquests);
}

void QuestBoard::openSecrets() {
    secretdesc = splashscript::readthis("csvsecretdesc");
    secretpage = 0;
    enableButtons(false);
    den().panels.open(*mcuisecret);
    loadsecret();
}

int QuestBoard::pages() const { return (secretdesc.size() + mcsecretobj.size() - 1) / mcsecretobj.size(); }

void QuestBoard::nextsecret(int ke) {
    secretpage = std::clamp(secretpage + ke, 0, pages() - 1);
    loadsecret();
}

void QuestBoard::loadsecret() {
    for (int row = 0; row < mcsecretobj.size(); ++row) {
        const int secret = secretpage * mcsecretobj.size() + row;
        mcsecretobj[row]->setActive(secret < secretdesc.size());
        if (secret < secretdesc.size()) drawSecret(*mcsecretobj[row], secret);
    }
    ui::showPage(secretpage, pages(), *txtsecretpage, *btnprevsecret, *btnnextsecret);
}

void QuestBoard::drawSecret(Object& row, int secret) const {
    const state::Secrets& secrets = splashscript::secrets;
    const bool done = secrets.complete(secret);
    const int count = secrets.secretgoalreq[secret] - (done ? 0 : splashscript::progress.vorlsecretprogress[secret]);
    const ui::parentscript& parts = row.get<ui::parentscript>();
    row.setState(done);
    parts.mc1->setState(secret);
    parts.txt1->setText(splashscript::texts.vorlsecretnamelist[secret]);
    parts.txt2->setText(state::replaceAll(secretdesc[secret], "X", ValueTexts::yellow(numText(count))));

    const int prize = secrets.secretprizetipe[0][secret];
    const ui::btnscript& badge = parts.mc2->get<ui::btnscript>();
    badge.object.setState(done);
    badge.object.animator().setParameter("tipe", prize != 0);
    badge.object.collider().setEnabled(prize != 0);
    badge.mc1->hide();
    badge.txt1->setText(splashscript::getinterfacetext(prize != 0 ? prize : noPrizeText));
}

void QuestBoard::closesecret() {
    enableButtons(true);
    den().panels.close(*mcuisecret);
}

}  // namespace den
