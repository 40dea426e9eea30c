#pragma once

#include "engine/engine.h"

namespace state {

// The entries of a slot of vorlquestnumba. An empty slot is all -1; one with less than 1 remaining is finished.
struct QuestSlot {
    enum { number, remaining, prize, target };
};

// The entries of a row of questnumbaminmax. The requirement is a skill slot for a vorl's own quest,
// else the city to be reached; -1 stands for any vorl and for "never drawn".
struct QuestTemplate {
    enum { lowest, highest, vorl, requirement };
};

// Draws quests and shows them. Counting them is the battle's business, paying them the result screen's.
struct Quests {
    static constexpr int ragePhaseQuest = 14;  // its count is a rage phase, shown by its title

    List<List<int>> questnumbaminmax;

    void createnewquest(int vorlpake) const;  // into each finished or empty slot
    void setthisquestdetail(Obj txtdesc, Obj txtprize, Obj mcprize, int ke, Obj mcbar) const;

    void load();

private:
    bool allowed(int number, int vorl) const;
    int draw(int vorl, int choices) const;
};

}  // namespace state
