#include "game/state/splashscript.h"

#include "engine/services/gameservices.h"
#include "game/state/armaments.h"
#include "game/state/belongings.h"
#include "game/state/cloudsave.h"
#include "game/state/display.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/keys.h"
#include "game/state/lighting.h"
#include "game/state/mutations.h"
#include "game/state/newgame.h"
#include "game/state/preferencesave.h"
#include "game/state/quests.h"
#include "game/state/savefiles.h"
#include "game/state/secrets.h"
#include "game/state/skills.h"
#include "game/state/skinlooks.h"
#include "game/state/startup.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"

namespace state {

COMPONENT(splashscript);

Handover splashscript::handover;
Edition splashscript::edition;
Belongings splashscript::belongings;
CloudSave splashscript::cloudsave;
Tuning splashscript::tuning;
Skills splashscript::skills;
Mutations splashscript::mutations;
Armaments splashscript::armaments;
SkinLooks splashscript::skinlooks;
Texts splashscript::texts;
Quests splashscript::quests;
Secrets splashscript::secrets;
Display splashscript::display;
Keys splashscript::keys;

// The tables need no reset: the start-up fills them anew.
static const NewRun reset{[] {
    Save::live = {};
    splashscript::handover = {};
    splashscript::edition = {};
    splashscript::belongings = {};
    splashscript::cloudsave = {};
    splashscript::texts = {};
    splashscript::keys = {};
}};

splashscript::splashscript() : startup(rooms.make<Startup>()) {}

void splashscript::start() { startup.run(); }

void splashscript::savegame() {
    if (Startup::failed()) return;
    if (cloudsave.androidsaveoncloud && cloudsave.androidlogined && edition.androidver) return cloudsave.savesave();
    if (cloudsave.androidsaveoncloud && cloudsave.ioscloudlogined && edition.iosver) return cloudsave.savetoios();
    cloudsave.returnSettings();
    edition.savegamemethod == 0 ? SaveFiles::save() : PreferenceSave::save();
}

void splashscript::loadgame() {
    GameServices::accountsGame = false;
    if (edition.savegamemethod == 0) SaveFiles::load();
    else PreferenceSave::load();
}

void splashscript::resetvorlmutation(int vorl) { NewGame::resetvorlmutation(vorl); }

std::string splashscript::getinterfacetext(int ke) { return texts.getinterfacetext(ke); }
List<std::string> splashscript::readthis(std::string_view table) { return Texts::readthis(table); }
void splashscript::readtextasset() { texts.readtextasset(); }
bool splashscript::addsecret(int ke, int jum) { return secrets.addsecret(ke, jum); }
void splashscript::createnewquest(int vorlpake) { quests.createnewquest(vorlpake); }
void splashscript::loadresolution() { Display::loadresolution(); }
void splashscript::nohittingblack() { Display::nohittingblack(); }
void splashscript::playlumvik(std::string_view tipe, bool loop) { Lighting::playlumvik(tipe, loop); }

void splashscript::setthisquestdetail(Obj txtdesc, Obj txtprize, Obj mcprize, int ke, Obj mcbar) {
    quests.setthisquestdetail(txtdesc, txtprize, mcprize, ke, mcbar);
}

}  // namespace state
