/*
 * Shows which stages are open on the map, lets one be inspected and leaves for the battle chosen
 * there. The camera calls loadcities on arrival; loadthiscity then fills the detail and lets
 * chooseCheckpoint draw what depends on the checkpoint, as the arrows do again with a step. From
 * there cancelcity returns to the map, or citygo leaves through leaveFor. The vorl's progress
 * decides what is open, and the handover carries the choice to the next scene.
 */
#include "game/den/citymap.h"

#include "game/den/dencamera.h"
#include "game/den/denpanels.h"
#include "game/state/handover.h"
#include "game/state/skills.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"
#include "game/ui/btnscript.h"
#include "game/ui/transition.h"

namespace den {
namespace {

using state::splashscript;

state::Progress& progress = splashscript::progress;
state::Handover& handover = splashscript::handover;
const int& vorl = handover.vorlused;

constexpr int lastPumpkinLevel = 2, firstLevelText = 50;
constexpr int fromGateText = 552, fromCheckpointText = 553, replayText = 684;

// With 3 reached, stages 0 to 3 are open. The pumpkin stage is open whatever has been reached; its
// keys are checked in the detail instead.
bool isOpen(int stage) { return stage == state::Stage::halloween || stage <= progress.vorlcityreached[vorl]; }

int startText(int stage, int checkpoint) {
    if (stage == state::Stage::tutorial) return replayText;
    return checkpoint > 0 ? fromCheckpointText : fromGateText;
}

}  // namespace

RELAY(upgradescript, loadcities) { self.map.loadcities(); }
RELAY(upgradescript, loadthiscity) { self.map.loadthiscity(call.number); }
RELAY(upgradescript, nextcheckpoint) { self.map.nextcheckpoint(call.number); }
RELAY(upgradescript, cancelcity) { self.map.cancelcity(); }
RELAY(upgradescript, citygo) { self.map.citygo(); }
RELAY(upgradescript, endlessgo) { self.map.endlessgo(); }

void CityMap::begin() { cityname = splashscript::readthis("csvcityname"); }

void CityMap::loadcities() {
    // The glide moves in fixed steps and can overrun, so the camera is first put exactly in its
    // place.
    den().camera.restAt(Area::city);
    den().panels.btnupgradesetting->show();
    btncitiestoidle->show();
    citywait.stop();
    citywait = reveal(btncitylist, [this](int ke) { drawButton(ke); });
}

// The routine stops first, or a reveal still under way could bring buttons back after they were
// hidden.
void CityMap::hidecities() {
    citywait.stop();
    hideAll(btncitylist);
    hideAll({btncitiestoidle, mccitydesc});
}

// An arrow points at the city that is still to be beaten.
void CityMap::drawButton(int ke) {
    const ui::btnscript& button = btncitylist[ke]->get<ui::btnscript>();
    ui::setAvailable(button.object, isOpen(ke));
    button.txt1->setText(cityname[ke]);
    button.mc1->setActive(ke == progress.vorlcityreached[vorl] && ke < state::Stage::tutorial);
}

void CityMap::loadthiscity(int ke) {
    cityselected = ke;
    enableColliders(btncitylist, false);
    enableColliders({btncitiestoidle}, false);
    den().panels.open(*mccitydesc);
    mccitydesc->setState(1);
    mccitythumb->setState(ke);
    chooseCheckpoint(0);

    const bool pumpkins = ke == state::Stage::halloween;
    const int keys = progress.vorlhalloweenkey[vorl];
    for (const Obj& part : {mccityghost, mcpumpkinkeyinfo, btnpumpkininfo}) part->setActive(pumpkins);
    txtpumpkinkey1->setText("1/" + numText(keys));
    ui::setAvailable(*btncitygo, !pumpkins || keys >= 1);
    btnendless->setActive(ke < state::Stage::tutorial);
}

// Reads cityselected, which must be set before. Checkpoints count from 0 but are shown from 1, so
// 2 reads as 3; pumpkin levels take texts 50 to 52 instead. The arrows are available only while a
// step stays between 0 and lastCheckpoint.
void CityMap::chooseCheckpoint(int checkpoint) {
    const bool pumpkins = cityselected == state::Stage::halloween, more = checkpoint < lastCheckpoint();
    citycheckpointselected = handover.citycheckpointselected = checkpoint;
    txtcitytitle->setText(cityname[cityselected] +
                          (pumpkins ? " - " + splashscript::getinterfacetext(firstLevelText + checkpoint)
                                    : " " + numText(checkpoint + 1)));
    mcstartplate->setActive(!pumpkins);
    mcstartflag->setActive(checkpoint > 0);
    txtcitystart->setText(splashscript::getinterfacetext(startText(cityselected, checkpoint)));
    ui::setAvailable(*btncitycheckpointprev, checkpoint > 0);
    ui::setAvailable(*btncitycheckpointnext, more);
    btncitycheckpointnext->part("mccheckpointflag")->setActive(!pumpkins && more);
}

// While the vorl's entry for a city is 0 or less, only the start can be chosen. Above that the
// limit comes from the skills, not from the entry.
int CityMap::lastCheckpoint() const {
    if (cityselected == state::Stage::halloween) return lastPumpkinLevel;
    if (cityselected == state::Stage::tutorial || progress.vorlcitycheckpoint[vorl][cityselected] <= 0) return 0;
    return splashscript::skills.stagecheckpoint[cityselected];
}

void CityMap::cancelcity() {
    enableColliders({btncitiestoidle}, true);
    // loadthiscity switched all of these off. Locked cities must stay off, so each button gets its
    // own state back.
    for (int ke = 0; ke < btncitylist.size(); ++ke) btncitylist[ke]->collider().setEnabled(isOpen(ke));
    den().panels.close(*mccitydesc);
}

void CityMap::citygo() {
    // The key is spent on leaving, so cancelling the detail costs nothing.
    if (cityselected == state::Stage::halloween) --progress.vorlhalloweenkey[vorl];
    if (cityselected == state::Stage::tutorial) ui::Transition::keepVorl();
    handover.endlessmode = false;
    leaveFor("ingame");
}

void CityMap::leaveFor(const std::string& scene) {
    splashscript::playlumvik("Grumvolltransition");
    handover.cityselected = cityselected;
    // A second click during the transition could otherwise spend another key.
    enableColliders({btncitygo, btncitycancel, btnendless}, false);
    ui::Transition::leave(scene);
}

}  // namespace den
