#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// What stands on each land of the stage being played (content/tables/layouts.tsv).
// The three lists are equally long; Lands builds from them.
class Layouts : public Room {
public:
    struct Group {
        int kind = 0, count = 0;
    };

    FIELD(List<List<int>>, listlanddataused);  // building kinds
    FIELD(List<int>, liststreetdataused);      // number of street objects
    List<List<Group>> listsoldierdataused;

    void load();
    int landCount() const { return listlanddataused.size(); }
    int checkpointLand() const;  // -1 without one
};

}  // namespace battle
