#include "game/battle/loop/helppages.h"

#include "engine/world/standstill.h"
#include "game/battle/loop/tick.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace battle {
namespace {

using state::splashscript;

// A text is a number, {pointer: a, touch: b} or {vorl: [one for each]}.
std::string textOf(Data text) {
    if (text["vorl"]) text = text["vorl"][splashscript::handover.vorlused];
    else if (text.isMap()) text = text[splashscript::edition.onPhone() ? "touch" : "pointer"];
    return splashscript::getinterfacetext(text.whole());
}

}  // namespace

void HelpPages::showtutorial() { open("vorl", Content::table("helppages")["vorls"][splashscript::handover.vorlused]); }

void HelpPages::showbasictutorial() {
    if (const Data set = Content::table("helppages")["basic"][basictutorialindex]; set && !shown()) open("basic", set);
}

void HelpPages::open(const std::string& kind, Data set) {
    tipetutorial = kind;
    pages = set;
    tutorialindex = 0;
    battle->gamepause = true;
    Contacts::holdBodies(true);
    mctutorialmader->show();
    if (kind == "basic") Standstill::behind(*mctutorialmader);  // a vorl's own pages come before the fight
    theVorl().mcbaloon->opacity = 0;                            // it would peep out beside the page
    showPage();
}

void HelpPages::showPage() {
    if (page) page->destroy();
    const Data row = pages[tutorialindex];
    page = spawn(Template::named(row["page"].text()), mctutorialpages->position(), *mctutorialpages);
    for (const auto& [label, text] : row["texts"].entries()) page->part(label)->setText(textOf(text));
    if (const Obj icon = page->part("mc1")) icon->setState(splashscript::handover.vorlused);
}

void HelpPages::nextutorial() {
    if (++tutorialindex < pages.size()) return showPage();
    battle->gamepause = false;
    Contacts::holdBodies(false);
    mctutorialmader->hide();
    state::splashscript::nohittingblack();
    theVorl().mcbaloon->opacity = 1;
    if (tipetutorial == "vorl") battle->tick.gorealplay();
    else ++basictutorialindex;
}

RELAY(ingamescript, nextutorial) { self.helppages.nextutorial(); }

CONTENT_CHECK(helppages) {
    for (const Data kind : Content::table("helppages"))
        for (const Data set : kind)
            for (const Data row : set)
                if (const Data page = check.needTemplate(row["page"]))
                    for (const auto& [label, text] : row["texts"].entries())
                        if (!Check::part(page, label)["label"])
                            check.complain(text, row["page"].text() + " has no label " + label);
}

}  // namespace battle
