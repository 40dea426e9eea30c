#include "game/state/quests.h"

#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/skills.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"

namespace state {
namespace {

constexpr int drawsForASlot = 99;
constexpr int fallbackQuest = 0;
constexpr int pointsPrizeText = 65, experiencePrizeText = 74;

Progress& progress = splashscript::progress;

bool cityIsInTheGame(int city) {
    if (city >= 4) return splashscript::edition.seasonthreeenabled;
    if (city >= 2) return splashscript::edition.seasontwoenabled;
    return city >= 0;
}

std::string description(int number, int remaining) {
    const Texts& texts = splashscript::texts;
    const std::string count =
        number == Quests::ragePhaseQuest ? texts.ragetitlelist[remaining] : std::to_string(remaining);
    std::string words;
    for (const char letter : texts.questdesc[number]) {
        if (letter == 'X') words += "<color=yellow>" + count + "</color>";
        else words += letter;
    }
    return words;
}

}  // namespace

void Quests::createnewquest(int vorlpake) const {
    // The last text's quest is never drawn, and each draw leaves one choice fewer for the next.
    int choices = splashscript::texts.questdesc.size() - 1;
    for (List<int>& slot : progress.vorlquestnumba[vorlpake]) {
        if (slot[QuestSlot::remaining] >= 1) continue;
        const int number = draw(vorlpake, choices--);
        const List<int>& quest = questnumbaminmax[number];
        const int target = Random::between(quest[QuestTemplate::lowest], quest[QuestTemplate::highest]);
        slot = {number, target, Random::below(2), target};
    }
}

int Quests::draw(int vorl, int choices) const {
    for (int tries = 0; tries < drawsForASlot; ++tries)
        if (const int number = Random::below(choices); allowed(number, vorl)) return number;
    return fallbackQuest;
}

bool Quests::allowed(int number, int vorl) const {
    for (const List<int>& slot : progress.vorlquestnumba[vorl])
        if (slot[QuestSlot::number] == number) return false;
    const int owner = questnumbaminmax[number][QuestTemplate::vorl];
    const int requirement = questnumbaminmax[number][QuestTemplate::requirement];
    if (owner == -1) return cityIsInTheGame(requirement) && progress.vorlcityreached[vorl] >= requirement;
    return owner == vorl && progress.vorllevel[vorl] >= splashscript::skills.skilllevelreq[requirement];
}

void Quests::setthisquestdetail(Obj txtdesc, Obj txtprize, Obj mcprize, int ke, Obj mcbar) const {
    const List<int>& slot = progress.vorlquestnumba[splashscript::handover.vorlused][ke];
    const bool empty = slot[QuestSlot::number] < 0;
    mcprize->opacity = empty ? 0 : 1;
    if (empty) {
        txtdesc->setText("");
        txtprize->setText("");
        mcbar->setScaleX(0);
        return;
    }
    const int remaining = std::max(0, slot[QuestSlot::remaining]);
    const int prize = slot[QuestSlot::prize];
    const float target = static_cast<float>(slot[QuestSlot::target]);
    txtdesc->setText(description(slot[QuestSlot::number], remaining));
    txtprize->setText(splashscript::getinterfacetext(prize == 0 ? pointsPrizeText : experiencePrizeText));
    mcprize->setState(prize);
    mcbar->setScaleX(target > 0 ? (target - remaining) / target : 0);
}

void Quests::load() {
    questnumbaminmax.clear();
    for (const Data quest : Content::table("quests"))
        questnumbaminmax.add(
            {quest["lowest"].whole(), quest["highest"].whole(), quest["vorl"].whole(), quest["requirement"].whole()});
}

}  // namespace state
