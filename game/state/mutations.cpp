#include "game/state/mutations.h"

#include "game/state/handover.h"
#include "game/state/splashscript.h"

namespace state {
namespace {

const int& vorlused = splashscript::handover.vorlused;

float levelOf(int mutation) { return splashscript::progress.vorlmutationlvl[vorlused][mutation]; }

}  // namespace

float Mutations::value(int mutation) const { return mutationnumba[vorlused][mutation].at(levelOf(mutation)); }

float Mutations::value2(int mutation) const { return mutationnumba2[vorlused][mutation].at(levelOf(mutation)); }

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
