#include "game/ui/tally.h"

#include "game/state/handover.h"
#include "game/state/quests.h"
#include "game/state/splashscript.h"
#include "game/ui/placing.h"
#include "game/ui/soundtable.h"

namespace ui {
namespace {

using state::splashscript;

constexpr float stepSeconds = 0.045f, prizeSeconds = 0.2f;
constexpr float barLength = 341;
constexpr int prizeSound = 40, levelUpSound = 41, firstBarSound = 43;

// The bar plays a rising note at each of these marks.
void cekexpbarsound(float possblm, float posssdh) {
    constexpr float marks[]{-300, -250, -200, -150, -100, -50};
    for (int note = 0; note < std::ssize(marks); ++note)
        if (possblm < marks[note] && marks[note] <= posssdh) return SoundTable::playthissound(firstBarSound + note);
}

void ceklumviklighting(float percentage) {
    splashscript::playlumvik("GrumvollExp" + numText(std::clamp(ceilwhole(percentage * 10) + 1, 1, 10)));
}

const List<List<int>>& quests() { return splashscript::progress.vorlquestnumba[splashscript::handover.vorlused]; }

}  // namespace

void Tally::open() {
    const float share = shown().capped() ? 1 : tempexp / shown().needed();
    ceklumviklighting(share);
    moveBar(share);
    addMutationPoints(0);
}

void Tally::goloadpts(std::function<void()> then) {
    whenDone = std::move(then);
    expbarwait = every(stepSeconds, [this] { countPoints(); });
}

void Tally::countPoints() {
    ptsnumberper -= Experience::pointsPerStep;
    addMutationPoints(Rewards::mutationPointsPerStep);
    if (!shown().capped()) barStep();
    const bool stands = full() && shown().capped();  // then counting on would show nothing
    if (ptsnumberper > 0 && !stands) return;
    expbarwait.stop();
    cekifquestdone();
}

void Tally::cekifquestdone() {
    const bool questsDone = std::ranges::any_of(quests(), Rewards::done);
    ptsnumberper = splashscript::handover.paidmutationpts;
    if (!questsDone && ptsnumberper <= 0) return finish();
    if (questsDone) splashscript::handover.newquestnotif = true;
    ptsnumberper +=
        static_cast<float>(Rewards::donePrizes(Rewards::mutationPoints)) * Rewards::questShare * mutationPoints;
    expbonus = static_cast<float>(Rewards::donePrizes(Rewards::experience)) * Rewards::questShare * shown().needed();
    after(prizeSeconds, [this] { showPrize(0, 0); });
}

// Quest slot `ke` goes into prize slot `mcke`, so that the prizes stand without gaps.
void Tally::showPrize(int ke, int mcke) {
    if (ke >= quests().size()) {
        expbarwait = every(stepSeconds, [this] { countBonus(); });
        return;
    }
    if (Rewards::done(quests()[ke])) {
        SoundTable::playthissound(prizeSound);
        Object& prize = *mcquestprizelist[mcke++];
        prize.show();
        prize.part("mcquestprizethumb")->setState(quests()[ke][state::QuestSlot::prize]);
    }
    after(prizeSeconds, [this, ke, mcke] { showPrize(ke + 1, mcke); });
}

void Tally::countBonus() {
    const float points = std::min(Rewards::mutationPointsPerStep, ptsnumberper);
    const bool barMoves = expbonus > 0 && !shown().capped();
    if ((points <= 0 || full()) && !barMoves) return finish();
    ptsnumberper -= points;
    addMutationPoints(points);
    if (!barMoves) return;
    expbonus -= Experience::pointsPerStep;
    barStep();
}

void Tally::finish() {
    expbarwait.stop();
    whenDone();
}

// Like meat and keys, they show it when not all of them can be kept.
void Tally::addMutationPoints(float points) {
    mutationPoints += points;
    const std::string most = numText(Rewards::mostPoints);
    txtmutationpts->setText(full() ? most + "/" + most : numText(mutationPoints));
}

// Unlike the credit, the bar levels up only once it is more than full.
void Tally::barStep() {
    Experience experience = shown();
    experience.step();
    float share = experience.gathered / experience.needed();
    ceklumviklighting(share);
    if (share > 1) {
        splashscript::playlumvik("GrumvollLevelup");
        SoundTable::playthissound(levelUpSound);
        mclvlup->hide();
        mclvlup->show();
        experience.levelUp();
        share = experience.capped() ? 1 : 0;
    }
    templvl = experience.level;
    tempexp = experience.gathered;
    const float before = mcexpbar->localPosition().x;
    moveBar(share);
    cekexpbarsound(before, mcexpbar->localPosition().x);
}

void Tally::moveBar(float share) {
    setLocalX(*mcexpbar, share * barLength - barLength);
    txtlevel->setText(numText(templvl));
}

}  // namespace ui
