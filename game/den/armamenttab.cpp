#include "game/den/armamenttab.h"

#include "game/den/armamentplaces.h"
#include "game/den/labtabs.h"
#include "game/state/texts.h"
#include "game/ui/btnscript.h"

namespace den {
namespace {

constexpr int pages = 3;
constexpr int openSymbol = 0, lockedSymbol = 1, filledCell = 0, emptyCell = 1;

// Returns whether there is one.
bool drawArmament(Object& holder, const ArmamentPlaces& places, int place) {
    const bool filled = place < places.usable && places.types[place] != ArmamentPlaces::empty;
    for (const char* key : {"mcpet", "txtlevel", "btndetails"}) holder.part(key)->setActive(filled);
    if (!filled) return false;
    holder.part("mcpet")->setState(places.types[place]);
    holder.part("txtlevel")->setText(state::Texts::level(numText(places.levels[place] + 1)));
    return true;
}

}  // namespace

RELAY(upgradescript, loadprevorlarmament) { self.armaments.loadprevorlarmament(); }
RELAY(upgradescript, nextpet) { self.armaments.nextpet(call.number); }

void ArmamentTab::loadprevorlarmament() {
    petpageindex = 0;
    showvorlarmament();
}

void ArmamentTab::nextpet(int ke) {
    petpageindex = std::clamp(petpageindex + ke, 0, pages - 1);
    showvorlarmament();
}

void ArmamentTab::showvorlarmament() {
    ArmamentPlaces::tidy();
    den().tabs.open(LabTab::armament);
    for (int slot = 0; slot < mcpetslots.size(); ++slot) drawSlot(slot);
    for (int cell = 0; cell < mcpetcells.size(); ++cell) drawCell(cell);
    txtwhereeggsare->setActive(ArmamentPlaces::slots().count() + ArmamentPlaces::store().count() == 0);
    enableButtons(true);
    ui::showPage(petpageindex, pages, *txtpetpage, *btnprevpet, *btnnextpet);
    cekifpetavailable();
}

void ArmamentTab::drawSlot(int slot) {
    Object& holder = *mcpetslots[slot];
    const ArmamentPlaces slots = ArmamentPlaces::slots();
    holder.part("mcsymbol")->setActive(!drawArmament(holder, slots, slot));
    holder.part("mcsymbol")->setState(slot < slots.usable ? openSymbol : lockedSymbol);
    holder.part("btnunlock")->setActive(slot == slots.usable);
}

void ArmamentTab::drawCell(int cell) {
    Object& holder = *mcpetcells[cell];
    const bool filled = drawArmament(holder, ArmamentPlaces::store(), petpageindex * cellsPerPage + cell);
    holder.setState(filled ? filledCell : emptyCell);
}

void ArmamentTab::cekifpetavailable() {
    mcnewpet->setActive(ArmamentPlaces::slots().hasRoom() && ArmamentPlaces::store().count() > 0);
}

void ArmamentTab::enableButtons(bool enabled) {
    for (const Obj& slot : mcpetslots) enableColliders({slot->part("btndetails"), slot->part("btnunlock")}, enabled);
    for (const Obj& cell : mcpetcells) enableColliders({cell->part("btndetails")}, enabled);
    enableColliders({btnprevpet, btnnextpet}, enabled);
}

}  // namespace den
