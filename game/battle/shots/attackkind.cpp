#include "game/battle/shots/attackkind.h"

#include "game/battle/shots/hitcolliderscript.h"

#include <map>
#include <unordered_map>

namespace battle {
namespace {

std::map<std::string, void (*)(AttackKind&)>& ownWays() {
    static std::map<std::string, void (*)(AttackKind&)> ways;
    return ways;
}

AttackKind readKind(const std::string& name, Check* check) {
    const Data row = Content::table("attacks")["kinds"][name], impacts = Content::table("impacts")[name];
    AttackKind kind;
    kind.name = name;
    const std::map<std::string, bool*> sets{
        {"projectile", &kind.projectile}, {"aimed", &kind.aimed},      {"once", &kind.once},
        {"armament", &kind.armament},     {"lasting", &kind.lasting},  {"skyborne", &kind.skyborne},
        {"piercing", &kind.piercing},     {"overhead", &kind.overhead}};
    for (const std::string& word : row["is"].words()) {
        if (sets.contains(word)) *sets.at(word) = true;
        else if (check) check->complain(row["is"], "an attack cannot be '" + word + "'");
    }
    kind.trailEvery = row["every"].number();
    kind.trail = ImpactSteps(row["trail"], check);
    kind.target = ImpactSteps(impacts["target"], check);
    kind.tower = impacts["tower"] ? ImpactSteps(impacts["tower"], check) : kind.target;
    kind.road = ImpactSteps(impacts["road"], check);
    kind.lane = ImpactSteps(impacts["lane"], check);
    kind.unit = ImpactSteps(impacts["unit"], check);
    if (const auto way = ownWays().find(name); way != ownWays().end()) way->second(kind);
    return kind;
}

}  // namespace

AttackKind::Entry::Entry(const char* name, void (*fill)(AttackKind&), Entries::Place place) {
    if (Entries::claim(std::string("the entry for the attack kind ") + name, place)) ownWays()[name] = fill;
}

void AttackKind::moveOn(hitcolliderscript& attack) { attack.moveOn(); }

void AttackKind::remove(hitcolliderscript& attack) { attack.object.destroy(); }

const AttackKind& AttackKind::named(const std::string& name) {
    static std::unordered_map<std::string, AttackKind> kinds;
    auto found = kinds.find(name);
    if (found == kinds.end()) found = kinds.emplace(name, readKind(name, nullptr)).first;
    return found->second;
}

CONTENT_CHECK(attacks) {
    const Data attacks = Content::table("attacks"), impacts = Content::table("impacts"), kinds = attacks["kinds"];
    for (const auto& [name, row] : kinds.entries()) {
        if (!impacts[name]["target"])
            check.complain(row, "the attack kind '" + name + "' has no impact row with a target");
        readKind(name, &check);
    }
    for (const auto& [name, row] : impacts.entries())
        if (!kinds[name]) check.complain(row, "no attack kind called '" + name + "'");
    for (const auto& [name, way] : ownWays())
        if (!kinds[name]) check.complain(kinds, "the attack kind '" + name + "' has entered itself, but has no row");

    const List<std::string> flights{"ground", "straight", "arc", "none"};
    for (const Data setter : attacks["setters"]) {
        const Data kind = setter["kind"];
        if (kind && !kinds[kind.text()]) check.complain(kind, "no attack kind called '" + kind.text() + "'");
        if (!flights.contains(setter["flight"].text()))
            check.complain(setter, "a flight is ground, straight, arc or none");
    }
}

}  // namespace battle
