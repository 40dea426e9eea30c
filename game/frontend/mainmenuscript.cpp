#include "game/frontend/mainmenuscript.h"

#include "game/frontend/controls.h"
#include "game/frontend/keyprompt.h"
#include "game/frontend/menulabels.h"
#include "game/frontend/optionsmenu.h"
#include "game/frontend/resetsave.h"
#include "game/frontend/savestores.h"
#include "game/frontend/signin.h"
#include "game/frontend/title.h"
#include "game/frontend/videooptions.h"
#include "game/state/belongings.h"
#include "game/state/display.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/cursorscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/transition.h"

namespace frontend {

using state::splashscript;
using ui::parentscript;

static const Template mctransisi{"transition"};

COMPONENT(mainmenuscript);
OPERATION(mainmenuscript, mainmenuplaynow);
OPERATION(mainmenuscript, gotitle);
OPERATION(mainmenuscript, loadcredits);
OPERATION(mainmenuscript, creditsdone);
RELAY(parentscript, mainmenudoneanimation) { ui::tellScene("gotitle"); }
RELAY(mainmenuscript, turnonkestro) { self.turnonkestro(1); }
RELAY(mainmenuscript, turnoffkestro) { self.turnonkestro(0); }

// The badges of the acts hang on the first title's name, and go with it.
static List<Obj> badges() {
    List<Obj> left;
    for (const Obj& badge : {splashscript::belongings.mcseasontwoenabled, splashscript::belongings.mcseasonthreeenabled})
        if (badge) left.add(badge);
    return left;
}

static void hangBadges(Object& name) {
    for (const Obj& badge : badges()) {
        const Vec3 place = badge->localPosition();
        const Vec2 size = badge->scale();
        badge->setParent(name);
        badge->setLocalPosition(place);
        badge->setScale(size);
    }
}

mainmenuscript::mainmenuscript()
    : title(rooms.make<Title>()),
      options(rooms.make<OptionsMenu>()),
      video(rooms.make<VideoOptions>()),
      controls(rooms.make<Controls>()),
      prompt(rooms.make<KeyPrompt>()),
      resetsave(rooms.make<ResetSave>()),
      signin(rooms.make<SignIn>()),
      stores(rooms.make<SaveStores>()) {}

void mainmenuscript::start() {
    splashscript::belongings.txtlog = splashscript::belongings.txtusedforlog = txtlog;
    splashscript::handover.endlessmode = false;
    splashscript::playlumvik("GrumvollMainMenuFire", true);
    ui::cursorscript::shared().reloadmader();
    txtver->setText(splashscript::edition.versionnumber);
    splashscript::loadresolution();
    MenuLabels::reloadlanguage();
    mctitle->hide();
    hangBadges(*mctitle);
    showtitle(false);
    options.playMusic();
    title.begin([this] { gotitle(); });
}

void mainmenuscript::update() {
    signin.poll();
    prompt.capture();
}

void mainmenuscript::quitting() { signin.abandon(); }

void mainmenuscript::gotitle() {
    mctitle->show();
    showtitle(!signin.atFirstArrival());
}

void mainmenuscript::followSettings() {
    state::Display::adoptChoice();
    splashscript::loadresolution();
    state::Display::followInputMode();
    options.goloadoptions();
    MenuLabels::reloadlanguage();
}

void mainmenuscript::showtitle(bool shown) {
    for (const Obj& part : {btnstartgame, btnmainmenuoptions, btnmainmenucredits, btnmainmenuexit})
        part->setActive(shown);
    controls.loadcontrollersummary(shown);
}

void mainmenuscript::mainmenuplaynow() {
    splashscript::playlumvik("GrumvollStartGame");
    ui::Transition::leave("vorl selection", mctransisi);
}

void mainmenuscript::turnonkestro(int state) { mckestro->setState(state); }

void mainmenuscript::loadcredits() {
    const parentscript& panel = mccredits->get<parentscript>();
    splashscript::texts.loadcreditstext(panel.txtcredits, panel.mc1, panel.txt1);
    for (const Obj& badge : badges()) badge->hide();
    showtitle(false);
    mccredits->show();
    mccredits->setState(1);
}

void mainmenuscript::creditsdone() {
    showtitle();
    mccredits->setState(0);
    mccredits->hide();
}

}  // namespace frontend
