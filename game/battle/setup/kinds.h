#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// The building kinds and the unit kinds, read from their tables for each battle.
// The "temp" twins keep the values from before an endless run made them grow.
class Kinds : public Room {
public:
    enum Column { hitPoints, attack, firingSeconds, reloadSeconds };
    using Stat = std::array<float, 4>;

    List<List<Template>> buildingdata;  // by kind and variant
    FIELD(List<Stat>, buildingstat);
    List<Stat> buildingstattemp;
    List<std::string> buildingcarbeha;       // the first behaviour of an armed one
    List<int> buildingwatervaporstat;        // pick-ups released
    List<int> buildingmaxhuman;              // fleeing people sheltered
    List<List<int>> buildinghuman;           // most civilians at its creation, by kind and variant
    List<List<int>> buildingduniamulailist;  // by stage: the kinds it uses
    int streetbuildinghp = 40;

    List<List<Template>> humanlinkagelist;  // by unit kind; a spawn takes one at random
    FIELD(List<Stat>, humandata);
    List<Stat> humandatatemp;
    List<std::string> humantipe;  // what a land makes of the kind: a unit's `tipe`, "object" or "missile"

    // They grow with the stage.
    float fireballdamage = 0;
    int carexplosiondamage = 0;

    void load();
};

}  // namespace battle
