#include "game/frontend/optionsmenu.h"

#include "engine/services/gameservices.h"
#include "game/frontend/controls.h"
#include "game/frontend/mainmenuscript.h"
#include "game/frontend/menulabels.h"
#include "game/frontend/resetsave.h"
#include "game/frontend/savestores.h"
#include "game/frontend/videooptions.h"
#include "game/state/edition.h"
#include "game/state/splashscript.h"
#include "game/ui/knobs.h"
#include "game/ui/placing.h"

namespace frontend {

using state::splashscript;

static constexpr float narrowStep = 1.35f, wideStep = 2.5f;  // of the lowest row, with two buttons and with three

RELAY(mainmenuscript, gomainmenuoptions) { self.options.gomainmenuoptions(); }
RELAY(mainmenuscript, mainmenuoptionsdone) { self.options.mainmenuoptionsdone(); }
RELAY(mainmenuscript, closevideoptions) { self.options.closevideoptions(); }
RELAY(mainmenuscript, loadoptionsvolume) { self.options.goloadoptions(); }

void OptionsMenu::playMusic() {
    updatebgmsound();
    soundbgm->sound().play();
}

void OptionsMenu::updatebgmsound() { soundbgm->sound().volume = splashscript::settings.vorlvolbgm / 100; }

void OptionsMenu::gomainmenuoptions() {
    mainmenuscript& menu = house.object.get<mainmenuscript>();
    menu.showtitle(false);
    menu.video.settheresolutionindex();
    menu.video.showQuality();
    btnvideosettings->setActive(!splashscript::edition.onPhone());
    btnqualitymobile->setActive(splashscript::edition.onPhone());
    txtlanguagemobile->setText(MenuLabels::languageName());
    const bool twoSaves = GameServices::client().offersSavedGames();
    btnchangegooglesave->setActive(twoSaves);
    ui::setLocalX(*btnresetgame, twoSaves ? -wideStep : -narrowStep);
    ui::setLocalX(*btnoptionsback, twoSaves ? wideStep : narrowStep);
    mcoptionsmenumobile->show();
    goloadoptions();
}

void OptionsMenu::goloadoptions() {
    updatebgmsound();
    ui::Knobs::loadoptionsvolume(*mcvolumes);
}

void OptionsMenu::loadoptionssetting() { mcoptionsmenumobile->hide(); }

// The next save may be a whole tutorial away.
void OptionsMenu::mainmenuoptionsdone() {
    splashscript::savegame();
    mcoptionsmenumobile->hide();
    house.object.get<mainmenuscript>().showtitle();
}

void OptionsMenu::closevideoptions() {
    if (splashscript::edition.onPhone()) splashscript::savegame();
    mainmenuscript& menu = house.object.get<mainmenuscript>();
    menu.video.close();
    menu.controls.close();
    menu.resetsave.close();
    menu.stores.close();
    gomainmenuoptions();
}

}  // namespace frontend
