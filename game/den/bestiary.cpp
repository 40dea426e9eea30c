#include "game/den/bestiary.h"

#include "game/den/labtabs.h"
#include "game/den/valuetexts.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/btnscript.h"
#include "game/ui/parentscript.h"

namespace den {
namespace {

using state::splashscript;

constexpr int foundCard = 0, lockedCard = 1;

void drawCard(Object& card, int type) {
    const bool found = splashscript::progress.vorlarmamentowned[type] == 1;
    const ui::parentscript& parts = card.get<ui::parentscript>();
    card.setState(found ? foundCard : lockedCard);
    parts.mc1->setActive(found);
    parts.mc1->setState(type);
    parts.txt1->setText(found ? splashscript::texts.armamentname[type] : "");
    parts.txt2->setText(found ? ValueTexts::armament(type, 0) : "");
}

}  // namespace

RELAY(upgradescript, preloadbestiary) { self.bestiary.preloadbestiary(); }
RELAY(upgradescript, nextbestiary) { self.bestiary.nextbestiary(call.number); }

void Bestiary::preloadbestiary() {
    den().tabs.open(LabTab::bestiary);
    bestiarypage = 0;
    loadbestiary();
}

void Bestiary::nextbestiary(int ke) {
    bestiarypage = std::clamp(bestiarypage + ke, 0, pages() - 1);
    loadbestiary();
}

int Bestiary::pages() const { return splashscript::texts.armamentname.size() / mcbestiarypanel.size(); }

void Bestiary::loadbestiary() {
    ui::showPage(bestiarypage, pages(), *txtbestiarypage, *btnbestiaryprev, *btnbestiarynext);
    for (int card = 0; card < mcbestiarypanel.size(); ++card)
        drawCard(*mcbestiarypanel[card], bestiarypage * mcbestiarypanel.size() + card);
}

}  // namespace den
