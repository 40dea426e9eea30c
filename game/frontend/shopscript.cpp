#include "game/frontend/shopscript.h"

#include "game/battle/vorl/moves.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"
#include "game/ui/btnscript.h"
#include "game/ui/clicks.h"
#include "game/ui/cursorscript.h"
#include "game/ui/knobs.h"
#include "game/ui/mannequin.h"
#include "game/ui/parentscript.h"
#include "game/ui/placing.h"
#include "game/ui/rewards.h"
#include "game/ui/secretpopups.h"
#include "game/ui/transition.h"

namespace frontend {
namespace {

using state::splashscript;

constexpr float skincost = 10000;
constexpr int classicSkin = 0, firstSkinSecret = 21, allSkinsSecret = 22;
constexpr int equippedText = 53, pointsText = 82;
constexpr float equipBeside = -0.39f, previewBeside = 0.404f;
enum CardLook { plain, worn };

int vorl() { return splashscript::handover.vorlused; }
float& points() { return splashscript::progress.vorlpts[vorl()]; }
int& wornSkin() { return splashscript::progress.vorlskinchoosen[vorl()]; }
bool owns(int skin) { return splashscript::progress.vorlskinpurchased[vorl()][skin] != -1; }
const List<std::string>& pakename() { return splashscript::texts.vorlskinlist[vorl()]; }
const List<std::string>& pakedesc() { return splashscript::texts.vorlskindesc[vorl()]; }

std::string effectOf(int skin) {
    const int value =
        ceilwhole(splashscript::tuning.skinnumba[vorl()][skin] * battle::Moves::of(vorl()).skinRate(skin));
    return state::replaceAll(pakedesc()[skin], "X", "<color=yellow>" + numText(value) + "</color>");
}

void showCard(Object& card, int skin) {
    const ui::parentscript& parts = card.get<ui::parentscript>();
    Object &equip = *parts.mc1, &preview = *parts.mc2;
    const bool isWorn = owns(skin) && skin == wornSkin(), bothButtons = owns(skin) && skin != classicSkin;
    card.setState(isWorn ? worn : plain);
    parts.mc3->get<ui::mannequin>().show(vorl(), skin);
    parts.txt1->setText(pakename()[skin]);
    parts.txt2->setText(isWorn ? splashscript::getinterfacetext(equippedText) : "");
    equip.get<ui::btnscript>().ke = preview.get<ui::btnscript>().ke = skin;
    equip.setActive(owns(skin));
    preview.setActive(skin != classicSkin);
    ui::setAvailable(equip, !isWorn);
    ui::setLocalX(equip, bothButtons ? equipBeside : 0);
    ui::setLocalX(preview, bothButtons ? previewBeside : 0);
}

}  // namespace

COMPONENT(shopscript);
OPERATION(shopscript, nextskin);
OPERATION(shopscript, previewthisskin);
OPERATION(shopscript, purchaseskin);
OPERATION(shopscript, equipskin);
OPERATION(shopscript, awesomeskin);
OPERATION(shopscript, loadoption);
OPERATION(shopscript, closeoptions);
OPERATION(shopscript, showwarning);
OPERATION(shopscript, loadoptionsvolume);
RELAY(shopscript, cancelwarningexit) { self.loadoption(); }
RELAY(shopscript, gotransisinow) { ui::Transition::leave(ui::Clicks::word(call)); }

shopscript::shopscript() : popups(rooms.make<ui::SecretPopups>()) {}

void shopscript::start() {
    splashscript::loadresolution();
    ui::cursorscript::shared().reloadmader();
    ui::Transition::arrive();
    points() = std::min(points(), ui::Rewards::mostPoints);
    cekboughtallskin();
    loadoptionsvolume();
    soundbgm->sound().play();
    updatepts();
    loadpanel();
}

void shopscript::loadpanel() {
    const int skins = pakename().size(), perPage = mcshoppanel.size();
    for (int place = 0; place < perPage; ++place) {
        const int skin = panelpage * perPage + place;
        mcshoppanel[place]->setActive(skin < skins);
        if (skin < skins) showCard(*mcshoppanel[place], skin);
    }
    ui::showPage(panelpage, (skins - 1) / perPage + 1, *txtpage, *btnprevpage, *btnnextpage);
    mcwornskin->get<ui::mannequin>().show(vorl(), wornSkin());
}

void shopscript::nextskin(int ke) {
    panelpage += ke;
    loadpanel();
}

void shopscript::previewthisskin(int ke) {
    btnoption->hide();
    mcpreview->show();
    mcskinads->get<ui::mannequin>().show(vorl(), ke);
    btnbuypts->get<ui::btnscript>().ke = ke;
    mcpreviewdone->setActive(!owns(ke));
    mcbuyed->setActive(owns(ke));
    ui::setAvailable(*btnbuypts, skincost <= points());
    txtskinname->setText(pakename()[ke]);
    txtskineffect->setText(effectOf(ke));
    txtcostpts->setText(numText(skincost) + " " + splashscript::getinterfacetext(pointsText));
}

void shopscript::purchaseskin(int ke) {
    popups.addsecret(firstSkinSecret, 1);
    points() -= skincost;
    updatepts();
    splashscript::progress.vorlskinpurchased[vorl()][ke] = 1;
    cekboughtallskin();
    previewthisskin(ke);
    splashscript::savegame();
}

void shopscript::equipskin(int ke) {
    wornSkin() = ke;
    loadpanel();
    splashscript::savegame();
}

void shopscript::awesomeskin() {
    btnoption->show();
    mcpreview->hide();
    splashscript::nohittingblack();
    loadpanel();
}

void shopscript::cekboughtallskin() {
    for (int skin = 0; skin < pakename().size(); ++skin)
        if (!owns(skin)) return;
    popups.addsecret(allSkinsSecret, 1);
}

void shopscript::updatepts() { txtpts->setText(numText(points())); }

void shopscript::showOnly(const Obj& panel) {
    for (const Obj& one : {mcoptionsmenumobilemader, mcwarning}) one->setActive(one == panel);
    mcuiblack->setActive(static_cast<bool>(panel));
    btnoption->setActive(!panel);
}

void shopscript::loadoption() {
    showOnly(mcoptionsmenumobilemader);
    loadoptionsvolume();
}

void shopscript::closeoptions() {
    splashscript::savegame();
    showOnly({});
    splashscript::nohittingblack();
}

void shopscript::loadoptionsvolume() {
    soundbgm->sound().volume = splashscript::settings.vorlvolbgm / 100 * splashscript::tuning.soundbalancer;
    ui::Knobs::loadoptionsvolume(*mcoptionsmenumobile);
}

}  // namespace frontend
