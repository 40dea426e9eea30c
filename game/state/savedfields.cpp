#include "game/state/savedfields.h"

#include "game/state/mutations.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"

namespace state {
namespace {

using Per = SavedField::Per;

const Tuning& tuning = splashscript::tuning;

int firstOnly(int vorl, int) { return vorl == 0; }
int defaultSkinOnly(int, int skin) { return skin == 0 ? 1 : -1; }
int startingMutations(int vorl, int mutation) {
    return splashscript::mutations.starting[vorl].contains(mutation) ? 0 : -1;
}
int fullFeedTimers(int, int timer) {
    return ceilwhole((timer == 0 ? tuning.hungerreducepertimer : tuning.happyreducepertimer) * 60);
}
int halfAMeat(int, int) { return ceilwhole(tuning.meatper * 0.5f); }
int qualityOfThisDevice(int, int) { return Application::isMobile() ? 0 : 2; }
int halfFed(int, int) { return ceilwhole(tuning.hungermax * 0.5f); }
int halfHappy(int, int) { return ceilwhole(tuning.happinesmax * 0.5f); }

SavedField ofVorl(const char* name, SavedField::Place place, SavedField::Fresh fresh, List<int> rowLengths = {}) {
    return {name, place, Per::vorl, std::move(rowLengths), fresh, true};
}

SavedField keptByReset(SavedField field) {
    field.resetWithVorl = false;
    return field;
}

SavedField setting(const char* name, SavedField::Place place, SavedField::Fresh fresh, std::optional<int> cleared) {
    return {.name = name, .place = place, .fresh = fresh, .cleared = cleared};
}

SavedField shared(const char* name, SavedField::Place place, int fresh, List<int> lengths) {
    return {name, place, Per::nothing, std::move(lengths), fresh};
}

SavedField counted(const char* name, SavedField::Place place, Per per) { return {name, place, per}; }

SavedField array(const char* name, SavedField::Place place, int length) {
    return {.name = name, .place = place, .rowLengths = {length}, .plainArray = true};
}

// Stories read and set every saved field by its name.
const bool watched = [] {
    for (const SavedField& field : savedFields())
        field.visit([&](auto& value) { Watch(field.name, value); }, Save::live);
    return true;
}();

}  // namespace

const List<SavedField>& savedFields() {
#define NAMED(field) #field, SavedField::Member < decltype(Save::field)>(&Save::field)
    static const List<SavedField> fields{
        ofVorl(NAMED(vorlarmamentslotunlocked), 1),
        ofVorl(NAMED(vorlarmamentequippedlevel), -1, {10}),
        ofVorl(NAMED(vorlarmamentequippedlist), -1, {10}),
        ofVorl(NAMED(vorlarmamentlevel), -1, {15}),
        ofVorl(NAMED(vorlarmamentlist), -1, {15}),
        ofVorl(NAMED(vorlfeedcounter), fullFeedTimers, {2}),
        keptByReset(ofVorl(NAMED(vorlowned), firstOnly)),
        ofVorl(NAMED(vorlcityreached), 0),
        ofVorl(NAMED(vorldonetutorial), 0),
        ofVorl(NAMED(vorllevel), 1),
        ofVorl(NAMED(vorlexp), 0),
        ofVorl(NAMED(vorlpts), 0),
        ofVorl(NAMED(vorlmutationlvl), startingMutations, {11}),
        ofVorl(NAMED(vorlskilllvl), -1, {5}),
        counted(NAMED(vorlsecretprogress), Per::secret),
        ofVorl(NAMED(vorlskillpts), 0),
        ofVorl(NAMED(vorlquestnumba), -1, {3, 4}),
        ofVorl(NAMED(vorlcitycheckpoint), 0, {6}),
        ofVorl(NAMED(vorlskinpurchased), defaultSkinOnly, {40}),
        ofVorl(NAMED(vorlskinchoosen), 0),
        shared(NAMED(vorlresolutionratio), -1, {2}),
        shared(NAMED(vorlresolutionresolution), -1, {2}),
        setting(NAMED(vorlresolutionquality), qualityOfThisDevice, 0),
        setting(NAMED(vorlresolutionfullscreen), 1, 1),
        setting(NAMED(vorlvolbgm), 60, 100),
        setting(NAMED(vorlvolsfx), 60, 100),
        setting(NAMED(vorlcontrollermode), 0, 0),
        setting(NAMED(vorllanguageselected), 0, 0),
        shared(NAMED(vorlcontrollermapping), 0, {2, 10}),
        ofVorl(NAMED(vorldecorowned), -1, {40}),
        ofVorl(NAMED(vorlmeatplaced), 0),
        ofVorl(NAMED(vorlpooplevel), 0),
        ofVorl(NAMED(vorlmeattreshold), halfAMeat),
        ofVorl(NAMED(vorlmeatowned), 2),
        ofVorl(NAMED(vorlhungrylevel), halfFed),
        ofVorl(NAMED(vorlhappinesslevel), halfHappy),
        ofVorl(NAMED(vorlpoopamount), 1),
        array(NAMED(vorlsavedtime), 5),
        array(NAMED(vorlfeedcleanplay), 3),
        shared(NAMED(vorlstatsofdestruction), 0, {100}),
        counted(NAMED(vorlarmamentowned), Per::armament),
        ofVorl(NAMED(vorlhalloweenkey), 1),
        setting(NAMED(vorlmousespd), 50, std::nullopt),
        keptByReset(ofVorl(NAMED(vorlautoattackbool), 0)),
        keptByReset(ofVorl(NAMED(vorlautoattackbool2), 0)),
    };
#undef NAMED
    return fields;
}

List<int> SavedField::lengths() const {
    const Texts& texts = splashscript::texts;
    List<int> all;
    if (per == Per::vorl) all.add(texts.vorlname.size());
    if (per == Per::secret) all.add(texts.vorlsecretnamelist.size());
    if (per == Per::armament) all.add(texts.armamentname.size());
    all.insert(all.end(), rowLengths.begin(), rowLengths.end());
    return all;
}

}  // namespace state
