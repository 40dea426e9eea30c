#pragma once

#include "engine/engine.h"

namespace state {

// What one scene leaves for the next: which battle to fight, and how it went. Nothing here is saved.
struct Handover {
    int vorlused = 0;
    int cityselected = 0;            // 0 to 5 the cities, 6 the tutorial, 7 the pumpkin stage
    int citycheckpointselected = 0;  // for stage 7 the pumpkin level
    bool endlessmode = false;

    bool stagewin = false;
    float distancereached = 0;  // 0 under 45 % of the city, 1 from there, 2 won
    bool walkedoff = false;     // lost without a fall: it left, or the pumpkin got away
    int ptsgained = 0;
    float expmultipliergained = 0;  // percent
    float bonusmutationpts = 0, bonusexpprs = 0;
    float paidmutationpts = 0;  // of that bonus, once the battle is won
    int halokeyacquired = 0;
    int petgoten = 0;  // the act of the egg that was found, or -1
    int petgotenno = 0, petgottenlevel = 0;

    int zapdamage = 0, clawdamage = 0;
    int zapcost = 0, meleecost = 0;

    bool newquestnotif = false;
    int newquestvorl = -1;       // whose notice that is
    List<int> questcompletedfx;  // by slot: 1 when finished in battle and not yet shown
    List<List<int>> questcompletedstat;

    bool resetstatyea = false;  // the vorl has borrowed stats; the next transition resets it
    bool donetutorialyea = false;
    Date timenowused;  // from when the den counts the pet's decay
};

}  // namespace state
