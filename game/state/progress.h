#pragma once

#include "engine/engine.h"

namespace state {

// What a player has earned. All of it is saved, but only when somebody calls savegame.
// Lists have one entry a vorl unless they say otherwise, and their full length after every load.
struct Progress {
    static constexpr int mostMeatOwned = 99;

    List<int> vorlowned;
    List<float> vorllevel;
    List<float> vorlexp;  // within the present level
    List<float> vorlpts;  // mutation points
    List<float> vorlskillpts;
    List<List<float>> vorlmutationlvl;   // 11; -1 not unlocked
    List<List<float>> vorlskilllvl;      // 5; -1 locked
    List<int> vorlcityreached;           // 6 once the last city is cleared
    List<List<int>> vorlcitycheckpoint;  // 6, by city
    List<float> vorldonetutorial;
    List<List<List<int>>> vorlquestnumba;  // 3 slots, see QuestSlot
    List<List<int>> vorlskinpurchased;     // 40; 1 owned, -1 not
    List<int> vorlskinchoosen;
    List<int> vorlhalloweenkey;

    List<int> vorlarmamentslotunlocked;
    List<List<int>> vorlarmamentequippedlist, vorlarmamentequippedlevel;  // 10; -1 empty
    List<List<int>> vorlarmamentlist, vorlarmamentlevel;                  // 15 in store; -1 empty

    List<List<int>> vorldecorowned;   // 40; -1 not owned, then one more a purchase
    List<List<int>> vorlfeedcounter;  // seconds until hunger and until happiness fall
    List<int> vorlhungrylevel;        // higher is fuller
    List<int> vorlhappinesslevel;
    List<int> vorlpooplevel;
    List<int> vorlpoopamount;
    List<int> vorlmeatowned;
    List<int> vorlmeatplaced;
    List<int> vorlmeattreshold;  // battle points towards the next meat

    // Shared by all vorls.
    List<int> vorlsecretprogress;      // by secret; moved by addsecret only
    List<int> vorlarmamentowned;       // by armament: 1 once found
    List<int> vorlstatsofdestruction;  // 100 counters
    List<int> vorlsavedtime;           // day, month, year, hour, minute
    List<int> vorlfeedcleanplay;       // 1 once fed, cleaned, played
};

}  // namespace state
