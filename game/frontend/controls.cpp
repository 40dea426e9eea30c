#include "game/frontend/controls.h"

#include "game/frontend/mainmenuscript.h"
#include "game/frontend/optionsmenu.h"
#include "game/state/display.h"
#include "game/state/edition.h"
#include "game/state/keys.h"
#include "game/state/splashscript.h"
#include "game/ui/btnscript.h"
#include "game/ui/knobs.h"

namespace frontend {
namespace {

using state::Keys;
using state::splashscript;

constexpr int mouseText = 19, touchText = 35;
enum Badge { mouse, pad, finger };

Badge badgeWithoutPad() { return splashscript::edition.onPhone() ? finger : mouse; }

}  // namespace

RELAY(mainmenuscript, showcontrollersetting) { self.controls.showcontrollersetting(); }
RELAY(mainmenuscript, closeeditkeyboard) { self.controls.showcontrollersetting(); }
RELAY(mainmenuscript, selectmousekeyboard) { self.controls.selectMode(Keys::keyboard); }
RELAY(mainmenuscript, selectgamepad) { self.controls.selectMode(Keys::gamepad); }
RELAY(mainmenuscript, showeditkeyboard) { self.controls.showEditor(); }
RELAY(mainmenuscript, showeditgamepad) { self.controls.showEditor(); }
RELAY(mainmenuscript, defaultkeyboard) { self.controls.restoreDefaults(); }
RELAY(mainmenuscript, defaultgamepad) { self.controls.restoreDefaults(); }
RELAY(mainmenuscript, loadgamepadmousespd) { self.controls.loadgamepadmousespd(); }

void Controls::showcontrollersetting() {
    house.object.get<mainmenuscript>().options.loadoptionssetting();
    mckeyboardmapping->hide();
    mcgamepadmapping->hide();
    mccontrollersetting->show();

    const bool phone = splashscript::edition.onPhone(), byPad = Keys::mode() == Keys::gamepad;
    mccontrollersettingicon1->setState(badgeWithoutPad());
    txtbtnmousekeyboard->setText(splashscript::getinterfacetext(phone ? touchText : mouseText));
    btnmousekeyboardedit->setActive(!phone);
    for (const Obj& button : {btnmousekeyboard, btngamepadedit}) ui::setAvailable(*button, byPad);
    for (const Obj& button : {btngamepad, btnmousekeyboardedit}) ui::setAvailable(*button, !byPad);
}

void Controls::selectMode(int mode) {
    splashscript::settings.vorlcontrollermode = mode;
    state::Display::followInputMode();
    showcontrollersetting();
}

void Controls::showEditor() {
    const bool byPad = Keys::mode() == Keys::gamepad;
    mccontrollersetting->hide();
    (byPad ? mcgamepadmapping : mckeyboardmapping)->show();
    const List<Obj>& rows = byPad ? mcgamepadrows : mckeyboardrows;
    for (int entry = 0; entry < rows.size(); ++entry) {
        rows[entry]->part("txtaction")->setText(splashscript::keys.actions()[entry]);
        rows[entry]->part("txtbinding")->setText(Keys::mintakeymapforuserinterface(Keys::bindings()[entry]));
    }
    if (!byPad) return;
    loadgamepadmousespd();
    markPadButtons();
}

void Controls::markPadButtons() {
    for (const Obj& marker : mcgamepadbtnlist) {
        const int entry = Keys::bindings().indexOf(marker->name());
        marker->setState(entry >= 0 && entry < mcgamepadrows.size());
        marker->part("txt1")->setText(numText(entry + 1));
    }
}

void Controls::restoreDefaults() {
    Keys::mode() == Keys::gamepad ? splashscript::keys.resetgamepadmapping()
                                  : splashscript::keys.resetkeyboardmapping();
    showEditor();
}

void Controls::loadgamepadmousespd() { ui::Knobs::showSpeed(*mcmousespd, *mcmousespdbar, *txtmousespd); }

void Controls::loadcontrollersummary(bool shown) {
    mccontrollierinfosummarysymbol->setActive(shown);
    mccontrollierinfosummarysymbol->setState(Keys::mode() == Keys::gamepad ? pad : badgeWithoutPad());
}

void Controls::close() {
    for (const Obj& panel : {mccontrollersetting, mckeyboardmapping, mcgamepadmapping}) panel->hide();
}

}  // namespace frontend
