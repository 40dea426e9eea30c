#include "game/frontend/menulabels.h"

#include "game/frontend/mainmenuscript.h"
#include "game/frontend/optionsmenu.h"
#include "game/state/keys.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/caption.h"

namespace frontend {

using state::splashscript;

static const List<int> languageNames{38, 39, 40, 41, 42};  // interface texts

static int& language = splashscript::settings.vorllanguageselected;

RELAY(mainmenuscript, nextlanguage) {
    MenuLabels::nextlanguage(call.number);
    self.options.gomainmenuoptions();
}

static void nameBindings() {
    const auto text = splashscript::getinterfacetext;
    const std::string skill = text(24) + " ";
    splashscript::keys.keyboardmappingfor = {skill + "1", skill + "2", skill + "3", skill + "4",
                                             skill + "5", text(32),    text(33),    text(31)};
    splashscript::keys.gamepadmappingfor = {
        text(25) + "/" + text(26), text(27), text(28), text(29), text(30), text(31), text(33), text(32)};
}

std::string MenuLabels::languageName() { return splashscript::getinterfacetext(languageNames[language]); }

void MenuLabels::nextlanguage(int ke) {
    const int languages = state::Texts::languages();
    language = (language + ke + languages) % languages;
    reloadlanguage();
}

void MenuLabels::reloadlanguage() {
    splashscript::readtextasset();
    nameBindings();
    ui::caption::reloadlanguage();
}

CONTENT_CHECK(languagenames) {
    if (languageNames.size() != state::Texts::languages())
        check.complain(Content::text("csvinterfacetext"), "name each language in languageNames (menulabels.cpp)");
}

}  // namespace frontend
