#include "game/den/statspanel.h"

#include "game/battle/vorl/moves.h"
#include "game/den/denpanels.h"
#include "game/den/mutationlab.h"
#include "game/den/valuetexts.h"
#include "game/state/handover.h"
#include "game/state/skills.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"
#include "game/ui/rewards.h"

namespace den {
namespace {

using battle::Moves;
using state::splashscript;
using state::Texts;

const state::Progress& progress = splashscript::progress;
const state::Tuning& tuning = splashscript::tuning;
const int& vorl = splashscript::handover.vorlused;

constexpr int stats = std::tuple_size_v<Moves::LabStats>;
constexpr int perSecondText = 459;

Moves::LabStats itungstatsku() {
    const state::Skills& base = splashscript::skills;
    const float level = progress.vorllevel[vorl];
    Moves::LabStats values = Moves::current().labStats();
    values[0] += base.vorlhpbase[vorl] + level * base.vorlbonushpperlevel[vorl];
    values[1] += base.vorlragebase[vorl] + level * base.vorlbonusrageperlevel[vorl];
    return values;
}

// Only times have fractions.
std::string inForm(const std::string& form, float value) {
    if (form == "Xs") return Texts::seconds(ValueTexts::figure(value));
    const int whole = ceilwhole(value);
    if (form == "X") return numText(whole);
    if (form == "X/s") return numText(whole) + splashscript::getinterfacetext(perSecondText);
    return (form == "-X%" && value != 0 ? "-" : "") + Texts::percent(whole);
}

}  // namespace

RELAY(upgradescript, showvorlstats) { self.stats.showvorlstats(); }

void StatsPanel::showvorlstats() {
    den().lab.enableButtons(false);
    den().panels.open(*mcvorlstats);
    const Moves::LabStats values = itungstatsku();
    const Data rows = Content::table("statspanel")[vorl];
    for (int stat = 0; stat < stats; ++stat) {
        mcstatlist[stat]->part("txtinfo")->setText(splashscript::getinterfacetext(rows[stat][0].whole()));
        mcstatlist[stat]->part("txtvalue")->setText(inForm(rows[stat][1].text(), values[stat]));
    }
    const float level = progress.vorllevel[vorl];
    const float share = ui::Rewards::experiencePays() ? progress.vorlexp[vorl] / (level * tuning.expperlevel) : 1;
    mcstatsportrait->setState(vorl);
    txtvorlstatslvl->setText(numText(level));
    txtvorlstatsexp->setText(Texts::percent(ceilwhole(share * 100)));
    mcstatsexpbar->setScaleX(std::clamp(share, 0.f, 1.f));
}

CONTENT_CHECK(statspanel) {
    for (const Data vorl : Content::table("vorls")) {
        const int number = vorl["vorl"].whole();
        if (number >= battle::Vorl::count || !Moves::of(number).labStats)
            check.complain(vorl, "no Moves::Entry says with `labStats` what the lab shows of this vorl");
        const Data lines = Content::table("statspanel")[number];
        if (lines.size() != stats)
            check.complain(lines ? lines : vorl, "this vorl needs " + numText(stats) + " lines in tables/statspanel");
        for (const Data line : lines)
            if (const int caption = line[0].whole(); caption < 1 || !Content::texts()["csvinterfacetext"][caption - 1])
                check.complain(line, "this stat's caption is no interface text");
    }
}

}  // namespace den
