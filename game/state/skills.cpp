#include "game/state/skills.h"

#include "game/state/tuning.h"

namespace state {
namespace {

// Adds a row's entry to the list of that row's vorl.
template <class T>
void addFor(int vorl, List<List<T>>& table, T entry) {
    if (vorl == table.size()) table.emplace_back();
    table[vorl].add(std::move(entry));
}

LevelRow levels(Data cell) { return cell.text() == "-" ? LevelRow() : LevelRow(cell.numbers()); }

}  // namespace

void Skills::load() {
    *this = {};
    for (const Data vorl : Content::table("vorls")) {
        vorlhpbase.add(vorl["vorlhpbase"].number());
        vorlbonushpperlevel.add(vorl["vorlbonushpperlevel"].number());
        vorlragebase.add(vorl["vorlragebase"].number());
        vorlbonusrageperlevel.add(vorl["vorlbonusrageperlevel"].number());
    }
    skilllevelreq = Tuning::row("skilllevelreq").wholes();
    skillupgradecost = Tuning::row("skillupgradecost").wholes();
    stagecheckpoint = Tuning::row("stagecheckpoint").wholes();
    for (const Data skill : Content::table("skills")) {
        const int vorl = skill["vorl"].whole();
        addFor(vorl, skillnumba, levels(skill["skillnumba"]));
        addFor(vorl, skillnumba2, levels(skill["skillnumba2"]));
        addFor(vorl, skillcd, skill["skillcd"].whole());
        addFor(vorl, skillfixedcd, skill["skillfixedcd"].whole());
        addFor(vorl, skillragecost, skill["skillragecost"].whole());
    }
}

}  // namespace state
