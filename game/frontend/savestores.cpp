#include "game/frontend/savestores.h"

#include "game/frontend/mainmenuscript.h"
#include "game/frontend/optionsmenu.h"
#include "game/frontend/signin.h"
#include "game/state/cloudsave.h"
#include "game/state/splashscript.h"
#include "game/ui/btnscript.h"

namespace frontend {
namespace {

using state::splashscript;

state::CloudSave& cloud = splashscript::cloudsave;

constexpr int lastSavedText = 537;

std::string lastSaved(const std::string& stamp) { return splashscript::getinterfacetext(lastSavedText) + "\n" + stamp; }

}  // namespace

RELAY(mainmenuscript, showgooglecloudoptions) { self.stores.showgooglecloudoptions(); }
RELAY(mainmenuscript, gopicksave) { self.stores.gopicksave(call.number); }

void SaveStores::showgooglecloudoptions() {
    const std::string local = cloud.savelocalday + "\n" + cloud.savelocalhour + ":" + cloud.savelocalminute;
    txtlocallastsave->setText(cloud.savelocalday.empty() ? "-" : lastSaved(local));
    updatetextcloudsave();
    house.object.get<mainmenuscript>().options.loadoptionssetting();
    mcgooglecloudsetting->show();
    ui::setAvailable(*btnandroidsavelocal, cloud.androidsaveoncloud);
    ui::setAvailable(*btnandroidsavecloud, !cloud.androidsaveoncloud);
}

void SaveStores::updatetextcloudsave() {
    txtcloudlastsave->setText(cloud.androidlamamaen.size() > 2 ? lastSaved(cloud.androidlamamaen) : "-");
}

void SaveStores::gopicksave(int ke) {
    splashscript::savegame();  // a battle that was left for the title has not done so
    mainmenuscript& menu = house.object.get<mainmenuscript>();
    if (ke == 1) {
        close();
        return menu.signin.connect();
    }
    splashscript::loadgame();
    cloud.androidsaveoncloud = false;
    menu.followSettings();
    showgooglecloudoptions();
}

}  // namespace frontend
