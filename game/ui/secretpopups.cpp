#include "game/ui/secretpopups.h"

#include "game/state/secrets.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/ui/parentscript.h"
#include "game/ui/soundtable.h"

namespace ui {

using state::splashscript;

static const Template mcpopupui{"mcpopupui"};
static constexpr float belowThePoints = -0.3f, inTheCorner = 0.6f;
enum Place { atTheEdge = 1, beyondTheCards, inTheRightCorner = 4 };
static constexpr int achievedSound = 40;
static constexpr int inProgressText = 107, completedText = 108;

void SecretPopups::addsecret(int ke, int jum) {
    if (!splashscript::addsecret(ke, jum)) return;
    SoundTable::playthissound(achievedSound);
    createpopupui(ke);
}

void SecretPopups::createpopupui(int ke) {
    std::erase_if(mcpopuppoilist, [](const Obj& earlier) { return !earlier; });
    if ((buttonsBelow || panelBelow) && !mcpopuppoilist.empty()) {
        after(0.1f, [this, ke] { createpopupui(ke); });
        return;
    }

    const Box view = Camera::view();
    Object& popup = spawn(mcpopupui, {panelBelow ? view.right + 1 : view.left - 1, view.top - 1}, Camera::object());
    popup.setSortingLayer("super text");  // a purchase completes it while a panel is open
    popup.part("mcslide")->moveBy(0, panelBelow ? inTheCorner : belowThePoints);
    const parentscript& parts = popup.get<parentscript>();
    parts.mc1->setState(0);
    parts.mc2->setState(ke);
    parts.txt1->hide();
    parts.txt2->setText(
        splashscript::getinterfacetext(splashscript::secrets.complete(ke) ? completedText : inProgressText));
    parts.txtname->setText(splashscript::texts.vorlsecretnamelist[ke]);
    popup.setState(panelBelow ? inTheRightCorner : cardsAtTheEdge ? beyondTheCards : atTheEdge);

    for (const Obj& earlier : mcpopuppoilist) earlier->get<parentscript>().goslidedown();
    mcpopuppoilist.add(popup);
}

}  // namespace ui
