#include "game/frontend/vorlselectionscript.h"

#include "game/frontend/lore.h"
#include "game/frontend/selectionpanels.h"
#include "game/frontend/selectionsky.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"
#include "game/ui/clicks.h"
#include "game/ui/cursorscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/soundtable.h"
#include "game/ui/transition.h"

namespace frontend {

using state::splashscript;
using ui::SoundTable;

static constexpr int levelText = 58, firstDifficultyText = 50;
enum SummaryLook { entering = 0, leaving = 2 };

static state::Handover& handover = splashscript::handover;

static Data factsOf(int vorl) { return Content::table("selection")[vorl]; }

static bool actExists(int act) {
    return std::ranges::any_of(Content::table("selection"), [act](Data facts) { return facts["act"].whole() == act; });
}

COMPONENT(vorlselectionscript);
OPERATION(vorlselectionscript, nextact);
OPERATION(vorlselectionscript, cancelselectthisvorl);
OPERATION(vorlselectionscript, loadthislore);
OPERATION(vorlselectionscript, cancellore);
RELAY(vorlselectionscript, selectthisvorl) { self.selectthisvorl(call.number, true); }
RELAY(vorlselectionscript, preannihilate) { self.playthisvorl(); }
RELAY(vorlselectionscript, gotransisinow) { ui::Transition::leave(ui::Clicks::word(call)); }

vorlselectionscript::vorlselectionscript()
    : sky(rooms.make<SelectionSky>()), panels(rooms.make<SelectionPanels>()), lore(rooms.make<Lore>()) {}

void vorlselectionscript::start() {
    handover.questcompletedfx = {0, 0, 0};
    handover.questcompletedstat.assign(3, {0, 0, 0, 0});
    handover.endlessmode = false;
    ui::cursorscript::shared().reloadmader();
    splashscript::loadresolution();
    ui::Transition::arrive();
    splashscript::playlumvik("GrumvollAct1Idle");
    panels.playMusic();
    vorlname = splashscript::readthis("csvvorlname");
    vorltitle = splashscript::readthis("csvvorltitle");
    vorldesc = splashscript::readthis("csvvorldesc");
    mcvorlselectedmader->hide();
    showSummary(false);
    loadact();
    sky.loadbgact(actselected);
}

void vorlselectionscript::update() {
    lore.followKnobs();
    if (!panels.optionsShown()) lore.followWheelOrStick();
}

void vorlselectionscript::nextact(int ke) {
    splashscript::playlumvik("GrumvollAct" + numText(actselected + 1) + (ke > 0 ? "right" : "left"));
    actselected += ke;
    loadact();
    sky.loadbgact(actselected);
}

void vorlselectionscript::loadact() {
    mcactlogomader->show();
    mcactlogo->setState(actselected);
    btnprevact->setActive(actselected > 0);
    btnnextact->setActive(actExists(actselected + 1));
    loadvorlpanel();
}

void vorlselectionscript::loadvorlpanel() {
    for (const Obj& panel : mcpanellist) panel->hide();
    for (const Data facts : Content::table("selection")) {
        if (facts["act"].whole() != actselected) continue;
        Object& panel = *mcpanellist[facts["panel"].whole()];
        ui::parentscript& parts = panel.get<ui::parentscript>();
        parts.ke = facts["vorl"].whole();
        parts.mc1->setState(parts.ke);
        parts.txt1->setText(vorlname[parts.ke]);
        panel.show();
        panel.animator().restart();
    }
}

void vorlselectionscript::selectthisvorl(int ke, bool gosound) {
    if (gosound) SoundTable::playthissound(factsOf(ke)["voice"].whole());
    handover.vorlused = vorlselected = ke;
    for (const Obj& browsing : {btnnextact, btnprevact, mcactlogomader}) browsing->hide();
    for (const Obj& panel : mcpanellist) panel->hide();
    mcvorlselectedmader->hide();  // so that its entrance begins anew
    mcvorlselectedmader->setState(entering);
    mcvorlselectedmader->show();
    mcvorlselected->setState(ke);
    describe(ke);
    showSummary(true);
}

void vorlselectionscript::describe(int vorl) {
    const bool titleAlone = vorltitle[vorl].starts_with(vorlname[vorl]);  // as some languages have it
    txtname->setText(titleAlone ? vorltitle[vorl] : vorlname[vorl]);
    txttitle->setText(titleAlone ? "" : vorltitle[vorl]);
    txtlvl->setText(splashscript::getinterfacetext(levelText) + " " + numText(splashscript::progress.vorllevel[vorl]));
    txtdesc->setText(vorldesc[vorl]);
    const int difficulty = factsOf(vorl)["difficulty"].whole();
    mcdiff->setState(difficulty);
    txtdiff->setText(splashscript::getinterfacetext(firstDifficultyText + difficulty));
}

void vorlselectionscript::showSummary(bool shown) {
    for (const Obj& part : {mctextsummary, btnannihilate, btnlore, btncancel}) part->setActive(shown);
    btnmainmenu->setActive(!shown);
}

void vorlselectionscript::cancelselectthisvorl() {
    mcvorlselectedmader->setState(leaving);
    showSummary(false);
    loadact();
}

void vorlselectionscript::loadthislore() {
    mcvorlselectedmader->setState(leaving);
    showSummary(false);
    btnmainmenu->hide();
    lore.open(vorlselected);
}

void vorlselectionscript::cancellore() {
    lore.hidepaper();
    selectthisvorl(vorlselected, false);
}

void vorlselectionscript::playthisvorl() {
    splashscript::playlumvik("Grumvolltransition");
    handover.vorlused = vorlselected;
    handover.citycheckpointselected = 0;
    if (splashscript::progress.vorldonetutorial[vorlselected] != 0) return ui::Transition::leave("upgrade");
    handover.cityselected = state::Stage::tutorial;
    handover.endlessmode = false;
    ui::Transition::leave("ingame");
}

}  // namespace frontend
