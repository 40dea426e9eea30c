#include "game/lobby/endlessscript.h"

#include "game/frontend/selectionsky.h"
#include "game/lobby/leaderboard.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"
#include "game/ui/btnscript.h"
#include "game/ui/clicks.h"
#include "game/ui/cursorscript.h"
#include "game/ui/knobs.h"
#include "game/ui/transition.h"

namespace lobby {
namespace {

using state::splashscript;

state::Handover& handover = splashscript::handover;

constexpr int cities = state::Stage::tutorial, firstCityText = 482;

}  // namespace

COMPONENT(endlessscript);
OPERATION(endlessscript, nextendlesscity);
OPERATION(endlessscript, switchversion);
OPERATION(endlessscript, goendless);
OPERATION(endlessscript, endlessback);
OPERATION(endlessscript, loadoption);
OPERATION(endlessscript, closeoption);
OPERATION(endlessscript, showexitwarning);
OPERATION(endlessscript, loadoptionsvolume);
RELAY(endlessscript, cancelwarningexit) { self.loadoption(); }
RELAY(endlessscript, toselection) { self.toselection(ui::Clicks::word(call)); }

endlessscript::endlessscript() : board(rooms.make<Leaderboard>()) {}

void endlessscript::start() {
    if (handover.cityselected < 0 || handover.cityselected >= cities) handover.cityselected = 0;
    splashscript::loadresolution();
    ui::cursorscript::shared().reloadmader();
    ui::Transition::arrive();
    loadoptionsvolume();
    soundbgm->sound().play();
    mccitycard->setState(Leaderboard::exists());
    loadbetatext();
    showCity();
    bg1timer();
}

void endlessscript::showCity() {
    const bool beaten = handover.cityselected < splashscript::progress.vorlcityreached[handover.vorlused];
    txttitle->setText(splashscript::getinterfacetext(firstCityText + handover.cityselected));
    mccitythumb->setState(handover.cityselected);
    mccitylocked->setActive(!beaten);
    ui::setAvailable(*btnannihilate, beaten);
    board.goleaderboardindex(Leaderboard::Page::aroundPlayer);
}

void endlessscript::nextendlesscity() {
    handover.cityselected = (handover.cityselected + 1) % cities;
    showCity();
}

void endlessscript::switchversion() {
    oldornewleaderboard = 1 - oldornewleaderboard;
    loadbetatext();
    handover.cityselected = 0;
    showCity();
}

void endlessscript::loadbetatext() {
    txtbeta->setText(oldornewleaderboard == 1 ? "LIVE" : "BETA");
    txtbetabutton->setText(oldornewleaderboard == 1 ? "BETA leaderboards" : "LIVE leaderboards");
}

void endlessscript::goendless() {
    handover.citycheckpointselected = 0;
    handover.endlessmode = true;
    leaveFor("ingame");
}

void endlessscript::endlessback() { leaveFor("upgrade"); }

void endlessscript::leaveFor(const std::string& scene) {
    splashscript::playlumvik("Grumvolltransition");
    for (const Obj& button : {btnexitendless, btnannihilate}) button->collider().setEnabled(false);
    ui::Transition::leave(scene);
}

void endlessscript::showOnly(const Obj& panel) {
    for (const Obj& one : {mcpausemadermobile, mcwarning}) one->setActive(one == panel);
    mcuiblack->setActive(static_cast<bool>(panel));
    btnoptions->setActive(!panel);
}

void endlessscript::loadoption() {
    showOnly(mcpausemadermobile);
    loadoptionsvolume();
}

void endlessscript::closeoption() {
    splashscript::savegame();
    showOnly({});
    splashscript::nohittingblack();
}

void endlessscript::loadoptionsvolume() {
    soundbgm->sound().volume = splashscript::settings.vorlvolbgm / 100;
    ui::Knobs::loadoptionsvolume(*mcpausemobile);
}

void endlessscript::toselection(const std::string& tujuan) {
    splashscript::savegame();
    mcpausemadermobile->hide();
    ui::Transition::leave(tujuan);
}

void endlessscript::bg1timer() {
    after(Random::range(1, 3), [this] {
        frontend::SelectionSky::strike(*mcweather);
        bg1timer();
    });
}

}  // namespace lobby
