/*
 * Prepares the den on arrival: brings the vorl's saved progress into order, starts the rooms in a
 * fixed order and saves the result. The progress comes first because the rooms draw from it.
 * Quests, points, skill points and armaments are adjusted in place in the shared state.
 */
#include "game/den/densetup.h"

#include "game/den/armamentplaces.h"
#include "game/den/bubbles.h"
#include "game/den/citymap.h"
#include "game/den/decorations.h"
#include "game/den/denbirds.h"
#include "game/den/dencamera.h"
#include "game/den/denpanels.h"
#include "game/den/labtabs.h"
#include "game/den/mutationlab.h"
#include "game/den/pet.h"
#include "game/den/petting.h"
#include "game/den/piles.h"
#include "game/den/questboard.h"
#include "game/den/skillsky.h"
#include "game/state/belongings.h"
#include "game/state/edition.h"
#include "game/state/handover.h"
#include "game/state/quests.h"
#include "game/state/splashscript.h"
#include "game/ui/cursorscript.h"
#include "game/ui/rewards.h"
#include "game/ui/transition.h"

#include <utility>

namespace den {
namespace {

using state::QuestSlot;
using state::QuestTemplate;
using state::splashscript;

state::Progress& progress = splashscript::progress;
state::Handover& handover = splashscript::handover;
const int& vorl = handover.vorlused;

List<List<int>>& questSlots() { return progress.vorlquestnumba[vorl]; }

// Older saves may hold this quest of Goldking's with a target that cannot be reached.
void repairGoldkingQuest() {
    constexpr int goldking = 6, quest = 85;
    if (vorl != goldking) return;
    const List<int>& range = splashscript::quests.questnumbaminmax[quest];
    for (List<int>& slot : questSlots()) {
        // With a range of 3 to 9, a target of 9 or more becomes 3, while 8 stays.
        if (slot[QuestSlot::number] != quest || slot[QuestSlot::target] < range[QuestTemplate::highest]) continue;
        slot[QuestSlot::remaining] = 1;
        slot[QuestSlot::target] = range[QuestTemplate::lowest];
    }
}

void freeQuestsOfLockedSkills() {
    for (List<int>& slot : questSlots()) {
        // An empty slot holds -1, which must not be used as an index into the quests.
        if (slot[QuestSlot::number] == -1) continue;
        const List<int>& quest = splashscript::quests.questnumbaminmax[slot[QuestSlot::number]];
        if (quest[QuestTemplate::vorl] == vorl && !SkillSky::unlocked(quest[QuestTemplate::requirement]))
            slot[QuestSlot::remaining] = 0;
    }
}

// Filling a new vorl's empty slots is no news; replacing a finished quest is.
void renewQuests() {
    // A notice left from another vorl is dropped; on a return with the same vorl it stands.
    if (std::exchange(handover.newquestvorl, vorl) != vorl) handover.newquestnotif = false;
    repairGoldkingQuest();
    // Empty slots are filled before the tests below, so that they are not taken for finished ones
    // and the new quests are checked against locked skills too.
    if (std::ranges::any_of(questSlots(), [](const List<int>& slot) { return slot[QuestSlot::number] == -1; }))
        splashscript::createnewquest(vorl);
    freeQuestsOfLockedSkills();
    if (std::ranges::any_of(questSlots(), [](const List<int>& slot) { return slot[QuestSlot::remaining] < 1; }))
        handover.newquestnotif = true;
    if (handover.newquestnotif) splashscript::createnewquest(vorl);
}

// A vorl has had one skill point for each of its levels.
void grantSkillPoints() {
    int spent = 0;
    // A level of -1 counts 0 points, 0 counts 1 and 2 counts 3. With these three skills 4 points
    // are spent; at vorl level 7 with 1 unspent, 2 are owed and unspent becomes 3.
    for (const float level : progress.vorlskilllvl[vorl]) spent += ceilwhole(level + 1);
    float& unspent = progress.vorlskillpts[vorl];
    const int owed = ceilwhole(progress.vorllevel[vorl] - (unspent + static_cast<float>(spent)));
    // A surplus gives a negative number and is left alone, so no points are taken away.
    if (owed >= 1) unspent += static_cast<float>(owed);
}

void tidyProgress() {
    renewQuests();
    progress.vorlpts[vorl] = std::min(progress.vorlpts[vorl], ui::Rewards::mostPoints);
    grantSkillPoints();
    ArmamentPlaces::tidy();
    handover.endlessmode = false;
}

}  // namespace

void DenSetup::run() {
    upgradescript& home = den();
    tidyProgress();

    splashscript::loadresolution();
    ui::cursorscript::shared().reloadmader();
    if (mcdummymouse && !splashscript::edition.onPhone())
        mcdummymouse->setPosition(splashscript::belongings.mccursortemp->position());
    ui::Transition::arrive();

    home.panels.begin();
    home.tabs.begin();
    home.lab.begin();
    home.sky.begin();
    home.map.begin();
    // Starts before the birds, which take their starting place and parent from the camera's
    // backdrop.
    home.camera.begin();
    home.decorations.begin();
    home.pet.begin();
    home.piles.begin();
    home.petting.begin();
    home.bubbles.begin();
    // The camera's begin already made this call through loadidle, before the pet had begun; now it
    // runs with the pet ready.
    home.pet.loaduitama();
    home.quests.hidequests();
    home.birds.begin();
    // No points at level 1 marks a new vorl. This follows the camera's begin, whose loadidle would
    // show the idle buttons again over the tutorial.
    if (progress.vorlpts[vorl] == 0 && progress.vorllevel[vorl] == 1) home.panels.loadtutorial();
    // Last, so that the save holds the tidied progress.
    home.prepsavegame();
}

}  // namespace den
