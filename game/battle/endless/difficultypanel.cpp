#include "game/battle/endless/difficultypanel.h"

#include "game/battle/loop/checkpoints.h"
#include "game/battle/loop/tick.h"
#include "game/state/texts.h"
#include "game/ui/parentscript.h"

namespace battle {
namespace {

using ui::parentscript;

constexpr int drops = 1, swingsAway = 3, ticksPerPercent = 2;
constexpr float hottestPercent = 240;

const TickSteps steps{{"difficulty", [](ingamescript&) { room<DifficultyPanel>().count(); }}};

}  // namespace

COMPONENT(DifficultyPanel);
RELAY(parentscript, difficultycountnow) { room<DifficultyPanel>().countdifficultynow(); }

void DifficultyPanel::announce(int oldPercent) {
    difficultycurrtext = oldPercent;
    write();
    mcdifficultyincreased->setState(drops);
}

void DifficultyPanel::count() {
    if (!counting || --difficultytextphasecd > 0) return;
    difficultytextphasecd = ticksPerPercent;
    ++difficultycurrtext;
    write();
    if (difficultycurrtext < battle->checkpoints.percent()) return;
    mcdifficultyincreased->setState(swingsAway);
    counting = false;
}

void DifficultyPanel::write() const {
    const float heat = std::min(1.f, static_cast<float>(difficultycurrtext) / hottestPercent);
    txtdifficultyincreased2->setText(state::Texts::percent(difficultycurrtext));
    txtdifficultyincreased2->label().color = {1, std::lerp(0.85f, 0.2f, heat), std::lerp(0.25f, 0.12f, heat), 1};
}

}  // namespace battle
