#include "game/battle/vorl/skillscript.h"

#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/state/texts.h"

namespace battle {

COMPONENT(skillscript);

std::string skillscript::resourceName() {
    return state::splashscript::getinterfacetext(Content::table("vorls")[Played::vorl()]["resourcetext"].whole());
}

// Hiding the bar has ended the routines.
void skillscript::enabled() {
    if (cd > 0) activatenow();
    if (tempduration > 0) cicrlewait = every(0.01f, [this] { turnRing(); });
}

void skillscript::showThumb() const { mcthumb->setState(battle->skills.picture(ke)); }

void skillscript::activatenow() {
    object.setState(0);
    showSeconds();
    skillwait.stop();
    skillwait = every(1, [this] { countDown(); });
}

void skillscript::showSeconds() {
    mcshade->show();
    txtcd->setText(state::Texts::seconds(numText(ceilwhole(cd))));
}

void skillscript::countDown() {
    if (halt) return;
    if (--cd > 0) showSeconds();
    else goready();
}

void skillscript::goready() {
    skillwait.stop();
    mcshade->hide();
    txtcd->setText("");
    txtcost->setText(numText(cost));
    txtresource->setText(resourceName());
    if (!cicrlewait) mccd->setState(1);
    object.setState(0);
}

float skillscript::mintacdskill() const { return Moves::current().skills[tipeskill].timeLeft(); }

void skillscript::activatecircle(int skille) {
    tipeskill = skille;
    tempduration = mintacdskill();
    cicrlewait.stop();
    cicrlewait = every(0.01f, [this] { turnRing(); });
}

void skillscript::turnRing() {
    if (halt) return;
    const float left = mintacdskill();
    if (left > 0 && tempduration > 0) {
        mccd->setState(0);
        mccd->pose().sweep = left / tempduration;
        return;
    }
    mccd->setState(1);
    tempduration = 0;
    cicrlewait.stop();
}

}  // namespace battle
