#include "game/state/migration.h"

#include "engine/services/gameservices.h"
#include "game/state/keys.h"
#include "game/state/petdecay.h"
#include "game/state/quests.h"
#include "game/state/savedfields.h"
#include "game/state/savedtime.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"

#include <numeric>

namespace state {
namespace {

// So long it took to raise one of a save's counters.
constexpr std::uint64_t framesPerCount = 70;

void bringIntoRange(auto& value, const SavedField& field) {
    forEachNumber(value, [&]<class T>(T& number, int first, int second) {
        const T lowest = static_cast<T>(field.range.lowest.at(first, second));
        const T highest = static_cast<T>(field.range.highest.at(first, second));
        if (number >= lowest && number <= highest) return;
        number =
            field.range.choice ? static_cast<T>(field.fresh.at(first, second)) : std::clamp(number, lowest, highest);
    });
}

// Every picture of a battle shows these names, however long they are.
void keepKnownKeys(List<std::string>& row, const List<std::string>& newGames) {
    for (int action = 0; action < row.size(); ++action)
        if (!row[action].empty() && !Key(row[action])) row[action] = action < newGames.size() ? newGames[action] : "";
}

// An armament has a level, and an empty place has none.
void matchLevels(const List<int>& armaments, List<int>& levels) {
    for (int place = 0; place < armaments.size(); ++place)
        levels[place] = armaments[place] == -1 ? -1 : std::max(0, levels[place]);
}

bool isQuestOf(int vorl, const List<int>& slot) {
    const List<List<int>>& quests = splashscript::quests.questnumbaminmax;
    const int number = slot[QuestSlot::number], prize = slot[QuestSlot::prize];
    if (number < 0 || number >= quests.size() || prize < 0 || prize > 1 || slot[QuestSlot::target] < 1) return false;
    if (number == Quests::ragePhaseQuest && slot[QuestSlot::remaining] >= splashscript::texts.ragetitlelist.size())
        return false;
    const int owner = quests[number][QuestTemplate::vorl];
    return owner == -1 || owner == vorl;
}

}  // namespace

void Migration::mend(Save& save) {
    if (save.vorlsavedtime[0] == 0) save.vorlsavedtime = SavedTime::now();
    for (const SavedField& field : savedFields()) field.visit([&](auto& value) { bringIntoRange(value, field); }, save);
    keepKnownKeys(save.vorlcontrollermapping[Keys::keyboard], splashscript::keys.keyboardmappingdefault);
    keepKnownKeys(save.vorlcontrollermapping[Keys::gamepad], splashscript::keys.gamepadmappingdefault);
    for (int vorl = 0; vorl < save.vorllevel.size(); ++vorl) {
        matchLevels(save.vorlarmamentlist[vorl], save.vorlarmamentlevel[vorl]);
        matchLevels(save.vorlarmamentequippedlist[vorl], save.vorlarmamentequippedlevel[vorl]);
        for (List<int>& slot : save.vorlquestnumba[vorl])
            if (!isQuestOf(vorl, slot)) std::ranges::fill(slot, -1);  // the den draws another
    }
}

std::uint64_t Migration::playTimeOf(const Save& save) {
    const List<int>& counts = save.vorlstatsofdestruction;
    return framesPerCount * std::accumulate(counts.begin(), counts.end(), std::uint64_t{0});
}

void Migration::copylocalvariablefromthisdata(Save save) {
    mend(save);
    save.makeLive();
    GameServices::playTime = playTimeOf(save);
    for (int vorl = 0; vorl < save.vorllevel.size(); ++vorl) PetDecay::itungselisihwaktu(vorl);
}

}  // namespace state
