#include "game/state/startup.h"

#include "engine/application/desktop.h"
#include "game/state/armaments.h"
#include "game/state/belongings.h"
#include "game/state/cloudsave.h"
#include "game/state/display.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/keys.h"
#include "game/state/mutations.h"
#include "game/state/quests.h"
#include "game/state/secrets.h"
#include "game/state/skills.h"
#include "game/state/skinlooks.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"

namespace state {
namespace {

Handover& handover = splashscript::handover;
Edition& edition = splashscript::edition;
Settings& settings = splashscript::settings;
Belongings& belongings = splashscript::belongings;

bool brokeOff = false;
const NewRun reset{[] { brokeOff = false; }};

struct Step {
    const char* doing;
    std::function<void()> action;
    List<const char*> codes{};  // for the trace, once it is done
};

const Template& needed(const Template& original, const char* field) {
    if (!original) throw Missing(std::string("the scene names no ") + field);
    return original;
}

void prepareHandover() {
    handover.questcompletedfx = {0, 0, 0};
    handover.questcompletedstat.assign(3, {0, 0, 0, 0});
    handover.timenowused = Clock::now();
    handover.zapcost = ceilwhole(Tuning::constant("zapcost"));
}

void startLighting() {
    if (!edition.lumvikversion) return;
    edition.lumvikactivated = true;
    belongings.trace("e2");
    belongings.trace("e4");
}

// The lists stay in the last language until the main menu reads them in the player's.
void readEveryLanguage() {
    for (int language = 0; language < Texts::languages(); ++language) {
        settings.vorllanguageselected = language;
        splashscript::readtextasset();
    }
    settings.vorllanguageselected = 0;
}

void checkBindings() {
    if (std::ranges::all_of(settings.vorlcontrollermapping[0], &std::string::empty))
        splashscript::keys.resetcontrollermapping();
}

}  // namespace

void Startup::run() {
    const Step steps[]{
        {"taking over the shared looks", [this] { takeBelongings(); }, {"a"}},
        {"connecting to the store", [this] { connectStores(); }, {"b"}},
        {"preparing the run", prepareHandover, {"c"}},
        {"preparing the splash", [this] { house.object.call("beginsplash"); }, {"d"}},
        {"reading the constants", [] { splashscript::tuning.load(); }},
        {"showing the badges", [this] { showBadges(); }, {"e"}},
        {"hiding the pointer", [] { Application::showSystemPointer(false); }, {"e1"}},
        {"starting the lighting", startLighting, {"f"}},
        {"measuring the display", [this] { measureDisplay(); }, {"g"}},
        {"reading the secrets", [] { splashscript::secrets.load(); }, {"h"}},
        {"reading the texts", readEveryLanguage, {"i"}},
        {"reading the armaments", [] { splashscript::armaments.load(); }},
        {"finding the skins", [] { splashscript::skinlooks.load(); }, {"j"}},
        {"reading the mutations", [] { splashscript::mutations.load(); }},
        {"reading the skills", [] { splashscript::skills.load(); }, {"k"}},
        {"reading the quests", [] { splashscript::quests.load(); }, {"1"}},
        {"loading the save", splashscript::loadgame, {"2"}},
        {"looking up the account's settings", [] { splashscript::cloudsave.borrowSettings(); }},
        {"checking the key bindings", checkBindings, {"3", "4"}},
        {"choosing the window", Display::adoptChoice, {"5", "6", "7"}},
        {"opening the window", Display::loadresolution, {"8"}},
        {"creating the cursor", [this] { Display::createcursor(needed(mccursor, "mccursor")); }},
        {"showing the pointer", Display::followInputMode, {"9"}},
    };
    for (const Step& step : steps) {
        try {
            step.action();
        } catch (const std::exception& error) {
            Desktop::alert(std::string("The start-up failed while ") + step.doing + ":\n" + error.what());
            brokeOff = true;
            return Application::quit(1);
        }
        for (const char* code : step.codes) belongings.trace(code);
    }
}

bool Startup::failed() { return brokeOff; }

void Startup::takeBelongings() {
    belongings.buttonsmalloverrider = needed(buttonsmalloverriderlocal, "buttonsmalloverriderlocal");
    belongings.buttonbigoverrider = needed(buttonbigoverriderlocal, "buttonbigoverriderlocal");
    belongings.buttonbigredoverrider = needed(buttonbigredoverriderlocal, "buttonbigredoverriderlocal");
    txtloglocal->setText("");
    txtloglocal->label().visible = false;
    belongings.txtlog = txtloglocal;
}

void Startup::connectStores() {
    if (edition.steamver) spawn(needed(mcsteamconnector, "mcsteamconnector"));
    if (edition.galaxyver) spawn(needed(mcgalaxyconnector, "mcgalaxyconnector"));
}

void Startup::showBadges() {
    belongings.mcseasontwoenabled = mcseasontwoenabledlocal;
    belongings.mcseasonthreeenabled = mcseasonthreeenabledlocal;
    mcseasontwoenabledlocal->setActive(edition.seasontwoenabled);
    mcseasonthreeenabledlocal->setActive(edition.seasonthreeenabled);
    mcseasonbadges->outliveScenes();
}

// The display's mode is never changed, so its present size and its own are the same.
void Startup::measureDisplay() {
    settings.defaultres = {Screen::displayWidth(), Screen::displayHeight()};
    const std::string display = sizeText(Screen::displayWidth(), Screen::displayHeight());
    txtratio->setText(sizeText(Screen::width(), Screen::height()) + "\n" + display + "\n" + display);
}

}  // namespace state
