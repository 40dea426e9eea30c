/*
 * Puts the vorl's home and its bought pieces on the backdrop and marks the stickers whose secrets
 * are complete. begin first brings the saved levels into range, because the drawing relies on
 * them; after a purchase the shop calls loadvorldecorvisual again. The owned list is shared with
 * the shop and holds the highest level owned of an entry, or -1 for none.
 */
#include "game/den/decorations.h"

#include "game/den/dentemplates.h"
#include "game/den/prices.h"
#include "game/state/handover.h"
#include "game/state/secrets.h"
#include "game/state/splashscript.h"

namespace den {
namespace {

using state::splashscript;

const int& vorl = splashscript::handover.vorlused;
const Template fxdecorunlocked{"fxdecorunlocked"};

constexpr float secondsInFront = 1;
constexpr int underTheShine = 10;
constexpr float roomAround = 1.15f, smallestShine = 1.2f, largestShine = 2.1f;

List<int>& owned() { return splashscript::progress.vorldecorowned[vorl]; }
// Entries from the first price of -1 onwards are stickers; those before it are for sale.
int firstSticker() { return Prices::all().decorcost[vorl].indexOf(-1); }

}  // namespace

void Decorations::begin() {
    const List<int>& levels = Prices::all().decoramount[vorl];
    // An entry with 3 levels may hold -1 to 2, so a saved 5 becomes 2.
    for (int entry = 0; entry < levels.size(); ++entry)
        owned()[entry] = std::clamp(owned()[entry], -1, levels[entry] - 1);
    spawn(DenTemplates::home(vorl), mcbgtype->position(), *mcbgtype);
    mcvorldecor = spawn(DenTemplates::decorations(vorl), mcbgtype->position(), *mcbgtype);
    loadvorldecorvisual(false);
    loaddecorsticker();
}

void Decorations::loadvorldecorvisual(bool effect) {
    for (int item = 0; item < firstSticker(); ++item) {
        const List<Obj> pieces = mcvorldecor->part("item" + numText(item))->children();
        for (int level = 0; level < pieces.size(); ++level) {
            const bool has = level <= owned()[item];
            // The children stand in order of level: an owned level of 1 shows children 0 and 1. A
            // piece that is still inactive here is new, so this test must come before setActive.
            if (effect && has && !pieces[level]->activeSelf()) present(pieces[level]);
            pieces[level]->setActive(has);
        }
    }
}

// For a moment it stands before the shop, whose shelves may cover its place.
void Decorations::present(const Obj& piece) {
    const Object& shine = spawn(fxdecorunlocked, piece->position());
    const Box picture = piece->sprite().box();
    // A piece of size 1 gives 1.15, raised to 1.2 and halved to a scale of 0.6; one of size 2
    // gives 2.3, cut to 2.1, and a scale of 1.05.
    const float size = std::max(picture.width(), picture.height()) * std::abs(piece->worldScale().y);
    const Vec2 middle = picture.centre();
    shine.part("mcshine")->setPosition(piece->toWorld({middle.x, middle.y}));
    shine.part("mcshine")->setScale(std::clamp(size * roomAround, smallestShine, largestShine) / 2);
    // Layer and order are captured before the lines below change them, or the piece would stay in
    // front.
    after(secondsInFront, [piece, layer = piece->sortingLayer(), order = piece->order()] {
        piece->setSortingLayer(layer);
        piece->setOrder(order);
    });
    piece->setSortingLayer(shine.sortingLayer());
    piece->setOrder(shine.order() - underTheShine);
}

void Decorations::loaddecorsticker() {
    const state::Secrets& secrets = splashscript::secrets;
    for (int sticker = 0; sticker < secrets.stickers.size(); ++sticker) {
        const bool earned = secrets.complete(secrets.stickers[sticker]);
        // If the first sticker is entry 12, sticker 2 is entry 14.
        if (earned) owned()[firstSticker() + sticker] = 0;
        mcdecorsticker[sticker]->setActive(earned);
    }
}

}  // namespace den
