/*
 * Runs the shop: pages through the vorl's decorations, shows the level and price of each, and
 * sells one level at a time. opentamadecor gathers the cells and texts that the other methods rely
 * on, then loaddecorpage draws the page and showPoints sets which buy buttons are available. A
 * purchase changes the shared points and owned levels, redraws the page and has the den show the
 * new piece. closedecor gives the idle view back its buttons and clicks.
 */
#include "game/den/decorshop.h"

#include "game/den/decorations.h"
#include "game/den/dencamera.h"
#include "game/den/denpanels.h"
#include "game/den/dentemplates.h"
#include "game/den/piles.h"
#include "game/den/prices.h"
#include "game/den/valuetexts.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"
#include "game/ui/btnscript.h"
#include "game/ui/parentscript.h"
#include "game/ui/secretpopups.h"
#include "game/ui/soundtable.h"

namespace den {
namespace {

using state::splashscript;

const int& vorl = splashscript::handover.vorlused;
const auto text = splashscript::getinterfacetext;

constexpr int firstPurchaseSecret = 18, purchasesSecret = 40, purchaseSound = 153;
constexpr int pointsText = 82, completeText = 108, stickerText = 340;
constexpr float picturePixels = 78;

float& points() { return splashscript::progress.vorlpts[vorl]; }
int& owned(int entry) { return splashscript::progress.vorldecorowned[vorl][entry]; }
int entries() { return Prices::all().decorcost[vorl].size(); }
int priceOf(int entry) { return Prices::all().decorcost[vorl][entry]; }
int levelsOf(int entry) { return Prices::all().decoramount[vorl][entry]; }
// Levels count from 0, so an entry with 3 levels is complete at 2.
bool complete(int entry) { return owned(entry) >= levelsOf(entry) - 1; }
bool forSale(int entry) { return !complete(entry) && priceOf(entry) >= 0; }
// Covers all the conditions for a purchase: a level left to buy, a price that is not negative, and
// enough points.
bool affordable(int entry) { return forSale(entry) && static_cast<float>(priceOf(entry)) <= points(); }

std::string levelWords(int entry) {
    if (owned(entry) < 0) return "";
    return " " + state::Texts::level(numText(owned(entry) + 1) + "/" + numText(levelsOf(entry)));
}

// What is not for sale is either complete or a sticker still to be earned, so completeness decides
// between the two words.
std::string status(int entry) {
    return forSale(entry) ? numText(priceOf(entry)) + " " + text(pointsText)
                          : text(complete(entry) ? completeText : stickerText);
}

// The very piece that will stand in the den, made small and set in the middle.
void showPicture(Object& frame, int entry) {
    for (const Obj& earlier : frame.children()) earlier->destroy();
    const Template piece = DenTemplates::picture(vorl, entry);
    Object& picture = spawn(piece, frame.position(), frame);
    // A picture whose longer side is 156 is halved to fit 78; one of 60 keeps its size, since the
    // scale never exceeds 1.
    picture.setScale(std::min(1.f, picturePixels / std::max(piece.size().x, piece.size().y)));
    // The centre of a picture may lie away from its origin. Shifting it back by that distance, in
    // the scaled size, puts the centre on the frame: 40 aside at half scale needs a shift of -20.
    const Vec2 aside = picture.sprite().box().centre() * -picture.scale().x;
    picture.setLocalPosition({aside.x, aside.y, 0});
}

}  // namespace

RELAY(upgradescript, opentamadecor) { self.shop.opentamadecor(); }
RELAY(upgradescript, nextdecor) { self.shop.nextdecor(call.number); }
RELAY(upgradescript, buythisdecor) { self.shop.buythisdecor(call.number); }
RELAY(upgradescript, closedecor) { self.shop.closedecor(); }

void DecorShop::opentamadecor() {
    // The names of the tables count vorls from 1, so vorl 0 reads the one ending in 1.
    vorldecornamelist = splashscript::readthis("csvvorldecorname" + numText(vorl + 1));
    vorldecordesclist = splashscript::readthis("csvvorldecordesc" + numText(vorl + 1));
    // Left cells come first, then right ones. This order fixes which entry a cell shows, and the
    // list is built anew on each opening so that cells do not pile up.
    mcuishoplist = mcleftshelf;
    for (const Obj& cell : mcrightshelf) mcuishoplist.add(cell);

    den().camera.hideIdleButtons();
    den().panels.btnupgradesetting->hide();
    den().piles.takeClicks(false);
    mcuidecor->show();
    den().popups.cardsAtTheEdge = true;
    decorindex = 0;
    loaddecorpage();
}

// Rounds up, so a part-filled page counts: with six cells, 13 entries give 18 / 6 = 3 pages and 12
// give 17 / 6 = 2.
int DecorShop::pages() const { return (entries() + mcuishoplist.size() - 1) / mcuishoplist.size(); }

void DecorShop::nextdecor(int ke) {
    decorindex = std::clamp(decorindex + ke, 0, pages() - 1);
    loaddecorpage();
}

void DecorShop::loaddecorpage() {
    for (int cell = 0; cell < mcuishoplist.size(); ++cell) {
        const int entry = decorindex * mcuishoplist.size() + cell;
        mcuishoplist[cell]->setActive(entry < entries());
        // The button carries its place on the page, not its entry; buythisdecor adds the page
        // again. With six cells, cell 2 on page 1 is entry 8.
        mcuishoplist[cell]->get<ui::parentscript>().mc2->get<ui::btnscript>().ke = cell;
        if (entry < entries()) drawCell(*mcuishoplist[cell], entry);
    }
    ui::showPage(decorindex, pages(), *txtdecorpage, *btnprevdecor, *btnnextdecor);
    showPoints();
}

void DecorShop::drawCell(Object& cell, int entry) {
    const ui::parentscript& parts = cell.get<ui::parentscript>();
    const std::string effect = ValueTexts::yellow(numText(splashscript::tuning.decoreffect[vorl][entry]));
    showPicture(*parts.mc1, entry);
    parts.txt1->setText(vorldecornamelist[entry] + levelWords(entry));
    parts.txt2->setText(status(entry));
    // Each capital X in a description gives way to the number, so the texts can use that letter
    // for nothing else.
    parts.txt3->setText(state::replaceAll(vorldecordesclist[entry], "X", effect));
    parts.mc2->setActive(forSale(entry));
    cell.setState(complete(entry));
}

// Refreshes the points and the buy buttons without drawing the pictures again. The affordability
// of other cells changes too when points are spent.
void DecorShop::showPoints() {
    txtuidecormutationpts->setText(numText(points()));
    for (int cell = 0; cell < mcuishoplist.size(); ++cell) {
        const int entry = decorindex * mcuishoplist.size() + cell;
        if (entry < entries()) ui::setAvailable(*mcuishoplist[cell]->get<ui::parentscript>().mc2, affordable(entry));
    }
}

void DecorShop::buythisdecor(int cell) {
    const int entry = decorindex * mcuishoplist.size() + cell;
    // Must come before the secrets, the sound and the payment, so that a refused click leaves no
    // trace.
    if (!affordable(entry)) return;
    den().popups.addsecret(firstPurchaseSecret, 1);
    ui::SoundTable::playthissound(purchaseSound);
    den().popups.addsecret(purchasesSecret, 1);
    points() -= static_cast<float>(priceOf(entry));
    ++owned(entry);
    loaddecorpage();
    // Needs the raised level: the piece that is now owned but still inactive is the one that gets
    // the shine.
    den().decorations.loadvorldecorvisual(true);
}

void DecorShop::closedecor() {
    mcuidecor->hide();
    den().popups.cardsAtTheEdge = false;
    // Also brings back the options button that opening the shop hid.
    den().camera.loadidle();
    den().piles.takeClicks(true);
}

}  // namespace den
