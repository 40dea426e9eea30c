#include "game/battle/vorl/weapon.h"

#include "game/battle/loop/coins.h"
#include "game/battle/setup/stats.h"
#include "game/battle/vorl/iceshardscript.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/targets.h"

namespace battle {
namespace {

std::unordered_map<std::string, Weapon>& allKinds() {
    static std::unordered_map<std::string, Weapon> kinds;
    return kinds;
}

// The leftmost come first, also those behind the shooter.
Object& pick(List<Obj>& candidates, float x, int choice) {
    std::ranges::stable_sort(candidates, {}, [x](const Obj& candidate) { return ceilwhole(candidate->x() - x); });
    return *candidates[choice > 1 ? Random::below(std::min(choice, candidates.size())) : 0];
}

int withBonuses(int base) {
    float damage = battle->stats.vorlattackbonusdamagestatic + base;
    damage += damage * Moves::current().shotBonus();
    damage *= battle->coins.damageFactor();
    return ceilwhole(damage + damage * battle->stats.vorlattackbonusdamage);
}

}  // namespace

Weapon::Entry::Entry(const char* tipeku, void (*fill)(Weapon&), Entries::Place place) {
    if (Entries::claim(std::string("the entry for the weapon ") + tipeku, place)) fill(allKinds()[tipeku]);
}

const Weapon& Weapon::of(const std::string& tipeku) {
    const auto found = allKinds().find(tipeku);
    if (found == allKinds().end()) throw Missing("no weapon of the kind '" + tipeku + "'");
    return found->second;
}

bool icecshardshoot(Object& obje, int damagebase, const std::string& tipeku, bool realshoot) {
    const Weapon& kind = Weapon::of(tipeku);
    List<Obj> candidates = battle->targets.mintatargeticeshard(tipeku);
    if (candidates.empty()) {
        if (realshoot) kind.noTarget(obje);
        return false;
    }
    Object& target = pick(candidates, obje.x(), kind.choice);
    if (auto* mounted = obje.find<iceshardscript>()) mounted->mcaimthis = target;
    if (realshoot) kind.fire({obje, target, obje.position(), Targets::mintarandompos(target), withBonuses(damagebase)});
    return true;
}

}  // namespace battle
