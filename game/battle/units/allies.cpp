// What all allies of the vorl share: wounds, the search for a target, and being kicked.
#include "game/battle/units/allies.h"

#include "game/battle/units/crowd.h"
#include "game/battle/units/unitsteps.h"

namespace battle {
namespace {

constexpr float kickedSeconds = 1.5f;

std::unordered_map<std::string, Ally>& allKinds() {
    static std::unordered_map<std::string, Ally> kinds;
    return kinds;
}

void slideBack(humanscript& self) {
    self.object.moveBy(-2 * self.movespdx, 0);
    if (timeOut(self)) self.behavior = Ally::of(self.tipe).afterKick;
}

const Behaviours<humanscript> rows{{"kicked", slideBack}};

}  // namespace

Ally::Entry::Entry(const char* tipe, void (*fill)(Ally&), Entries::Place place) {
    if (Entries::claim(std::string("the entry for the ally ") + tipe, place)) fill(allKinds()[tipe]);
}

const Ally& Ally::of(const std::string& tipe) {
    static const Ally plain;
    const auto found = allKinds().find(tipe);
    return found == allKinds().end() ? plain : found->second;
}

bool Ally::canAttack(const Obj& target) {
    if (!target || !target->active()) return false;  // a house that is back in its pool keeps its hit points
    if (const auto* building = target->find<buildingscript>()) return building->hp >= 1 && !building->invulnerable;
    const auto* human = target->find<humanscript>();
    return human && human->hp > 0;
}

void Ally::dismiss(humanscript& ally) {
    ally.letGoOfBoss();
    battle->crowd.summonlist.remove(ally.object);
    ally.object.destroy();
}

void humanscript::kurangihpsummon(int delta) {
    if (delta <= 0) {
        const bool dodges = Random::below(100) <= dodgechance;
        delta = dodges || invulnerable ? 0 : delta - ceilwhole(armor / 100 * delta);
    }
    hp += delta;
    updatehpbar();
    if (hp > 0 || std::exchange(dead, true)) return;
    Ally::of(tipe).die(*this);
    letGoOfBoss();
}

bool humanscript::caritargetsekitar(bool serang) {
    const Obj found = battle->targets.caritargetsekitar(serang, soldierrange, object.position(), false, false, tipe);
    if (!found) return false;
    summontarget = found;
    if (const Ally::Step attack = serang ? Ally::of(tipe).startAttack : nullptr) {
        faceTowards(found->x());
        attack(*this);
    }
    return true;
}

void humanscript::gotkicked() {
    const Ally& kind = Ally::of(tipe);
    if (kind.kicked) return kind.kicked(*this);
    behavior = "kicked";
    behaviortime = kickedSeconds;
    if (kind.kickedState) object.setState(*kind.kickedState);
}

}  // namespace battle
