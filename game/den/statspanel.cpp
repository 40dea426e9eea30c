#include "game/den/statspanel.h"

#include "game/den/denpanels.h"
#include "game/den/mutationlab.h"
#include "game/den/valuetexts.h"
#include "game/state/handover.h"
#include "game/state/mutations.h"
#include "game/state/skills.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"
#include "game/ui/rewards.h"

namespace den {
namespace {

using state::splashscript;

const state::Progress& progress = splashscript::progress;
const state::Tuning& tuning = splashscript::tuning;
const int& vorl = splashscript::handover.vorlused;

constexpr int perSecondText = 459, secondsText = 460;

// A mutation's first and second value; 0 until it is learned.
float n(int mutation) {
    return progress.vorlmutationlvl[vorl][mutation] < 0 ? 0 : splashscript::mutations.value(mutation);
}
float n2(int mutation) {
    return progress.vorlmutationlvl[vorl][mutation] < 0 ? 0 : splashscript::mutations.value2(mutation);
}
float up(float value) { return static_cast<float>(ceilwhole(value)); }

// By vorl: what its mutations add to health and resource, and its four own values.
const List<List<float> (*)()> ownValues{
    []() -> List<float> { return {0, 0, n(4), up(tuning.rageregen) + up(n(3)), n(5), n(6)}; },
    []() -> List<float> { return {n(3) + n(9), n2(9), n(8), tuning.aquaregen + n(1), n2(5), n(0)}; },
    []() -> List<float> {
        return {0, 0, tuning.manaregen + up(n(4)), n(7), n(0), tuning.elfaspd - tuning.elfaspd * n(2)};
    },
    []() -> List<float> {
        const float regen = n(5) > 0 ? n(5) : tuning.coatregen;  // the dynamo takes its place, as in the battle
        return {0, up(n(8)), up(n(6)), n(10), up(regen), n(3)};
    },
    []() -> List<float> { return {0, up(n(1)), up(n(6)), up(n(0)), up(n(4)), up(n(3))}; },
    []() -> List<float> {
        return {0,
                up(n(0)),
                up(n(1)),
                up(n(2) * (1 / tuning.nebularhealtick)),
                up(n(5) * (1 / tuning.darkvacuumhealtick)),
                up(n(4))};
    },
    []() -> List<float> { return {0, up(n2(9)), up(n(1)), up(n(2)), up(n(4)), up(n(9))}; },
    []() -> List<float> { return {0, 0, up(n(0)), up(n(4)), up(n2(7)), up(n(6))}; },
    []() -> List<float> { return {0, up(n(8)), up(n(0)), up(n(2)), up(n2(2)), up(n(3))}; },
};

List<float> itungstatsku() {
    const state::Skills& base = splashscript::skills;
    const float level = progress.vorllevel[vorl];
    List<float> values = ownValues[vorl]();
    values[0] += base.vorlhpbase[vorl] + level * base.vorlbonushpperlevel[vorl];
    values[1] += base.vorlragebase[vorl] + level * base.vorlbonusrageperlevel[vorl];
    return values;
}

std::string inForm(const std::string& form, float value) {
    const std::string figure = ValueTexts::figure(value);
    if (form == "X/s") return figure + splashscript::getinterfacetext(perSecondText);
    if (form == "Xs") return figure + splashscript::getinterfacetext(secondsText);
    return state::replacethexwords(value == 0 && form == "-X%" ? "X%" : form, figure);
}

}  // namespace

RELAY(upgradescript, showvorlstats) { self.stats.showvorlstats(); }

void StatsPanel::showvorlstats() {
    den().lab.enableButtons(false);
    den().panels.open(*mcvorlstats);
    const List<float> values = itungstatsku();
    const Data rows = Content::table("statspanel")[vorl];
    for (int stat = 0; stat < values.size(); ++stat) {
        mcstatlist[stat]->part("txtinfo")->setText(splashscript::getinterfacetext(rows[stat][0].whole()));
        mcstatlist[stat]->part("txtvalue")->setText(inForm(rows[stat][1].text(), values[stat]));
    }
    const float level = progress.vorllevel[vorl];
    const float share = ui::Rewards::experiencePays() ? progress.vorlexp[vorl] / (level * tuning.expperlevel) : 1;
    mcstatsportrait->setState(vorl);
    txtvorlstatslvl->setText(numText(level));
    txtvorlstatsexp->setText(numText(ceilwhole(share * 100)) + "%");
    mcstatsexpbar->setScaleX(std::clamp(share, 0.f, 1.f));
}

}  // namespace den
