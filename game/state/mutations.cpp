#include "game/state/mutations.h"

namespace state {

void Mutations::load() {
    *this = {};
    for (const Data vorl : Content::table("vorls")) starting.add(vorl["startingmutations"].wholes());
    mutationnumba.resize(starting.size());
    mutationnumba2.resize(starting.size());
    for (const Data mutation : Content::table("mutations")) {
        const int vorl = mutation["vorl"].whole();
        mutationnumba[vorl].add(mutation["mutationnumba"].numbers());
        mutationnumba2[vorl].add(mutation["mutationnumba2"].numbers());
    }
}

}  // namespace state
