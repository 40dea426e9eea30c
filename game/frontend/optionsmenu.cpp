#include "game/frontend/optionsmenu.h"

#include "engine/services/gameservices.h"
#include "game/frontend/mainmenuscript.h"
#include "game/frontend/menulabels.h"
#include "game/frontend/resetsave.h"
#include "game/frontend/savestores.h"
#include "game/state/edition.h"
#include "game/state/splashscript.h"
#include "game/ui/knobs.h"

namespace frontend {

using state::splashscript;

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
    house.object.get<mainmenuscript>().showtitle(false);
    txtlanguagemobile->setText(MenuLabels::languageName());
    btnchangegooglesave->setActive(GameServices::client().offersSavedGames());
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
    house.object.get<mainmenuscript>().resetsave.close();
    house.object.get<mainmenuscript>().stores.close();
    gomainmenuoptions();
}

}  // namespace frontend
