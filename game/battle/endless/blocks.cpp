#include "game/battle/endless/blocks.h"

#include "game/battle/loop/checkpoints.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/setup/stage.h"

namespace battle {
namespace {

constexpr int lands = 10, builtLands = 7, entries = 4, streetObjects = 2;

// [so much a level, so much at level 0]
int grown(Data pair, int level) { return pair[0].whole() * level + pair[1].whole(); }

bool rolls(Data rule, int level) { return !rule["chance"] || Random::below(100) < grown(rule["chance"], level); }

std::optional<int> replacement(Data pass, int level) {
    if (rolls(pass, level)) return pass["kinds"][Random::below(pass["kinds"].size())].whole();
    return pass["otherwise"] ? replacement(pass["otherwise"], level) : std::nullopt;
}

List<int> drawBuildings(Data city, int level) {
    List<int> kinds(entries, city["base"].whole());
    for (const Data pass : city["passes"])
        for (int& kind : kinds) {
            const std::optional<int> other = replacement(pass, level);
            kind = other.value_or(kind);
            if (other && !pass["each"].flag()) break;
        }
    return kinds;
}

List<Layouts::Group> drawGroups(Data city, int level, List<int>& usedUp) {
    List<Layouts::Group> groups;
    for (const Data rule : city["groups"]) {
        Layouts::Group group{rule["kind"].whole(), 0};
        if (!usedUp.contains(group.kind) && rolls(rule, level)) {
            group.count = rule["once"] ? rule["once"].whole()
                                       : std::min(rule["most"].whole(),
                                                  Random::between(rule["from"].whole(), grown(rule["to"], level)));
            if (rule["once"]) usedUp.add(group.kind);
        }
        groups.add(group);
    }
    return groups;
}

}  // namespace

EndlessBlock EndlessBlock::draw(int city, int level) {
    const Data odds = Content::table("endless")[city];
    EndlessBlock block{List<List<int>>(lands), List<List<Layouts::Group>>(lands)};
    List<int> usedUp;
    for (int land = 1; land <= builtLands; ++land) {
        block.buildings[land] = drawBuildings(odds, level);
        block.groups[land] = drawGroups(odds, level, usedUp);
    }
    for (const Data placement : odds["placements"]) {
        if (!rolls(placement, level)) continue;
        const int land = 1 + Random::below(odds["placedamong"].whole(builtLands));
        block.buildings[land][Random::below(entries)] = placement["kinds"][0].whole();
    }
    block.buildings.back() = {BuildingKind::checkpoint};
    return block;
}

void recreateworld() {
    if (!isCity(currentStage())) return;
    const EndlessBlock block = EndlessBlock::draw(currentStage(), battle->checkpoints.endlesslevel);
    Layouts& layouts = battle->layouts;
    for (int land = 0; land < lands; ++land) {
        layouts.listlanddataused.add(block.buildings[land]);
        layouts.liststreetdataused.add(streetObjects);
        layouts.listsoldierdataused.add(block.groups[land]);
    }
}

CONTENT_CHECK(endlessodds) {
    const Data kinds = Content::table("buildingkinds");
    for (int city = 0; isCity(city); ++city) {
        const Data odds = Content::table("endless")[city];
        const auto mustBePooled = [&](Data kind) {
            if (!kinds[kind.whole()]["stages"].wholes().contains(city))
                check.complain(kind, "stage " + numText(city) + " does not pool building kind " + kind.text());
        };
        mustBePooled(odds["base"]);
        for (const Data rules : {odds["passes"], odds["placements"]})
            for (const Data rule : rules)
                for (const Data choices : {rule["kinds"], rule["otherwise"]["kinds"]})
                    for (const Data kind : choices) mustBePooled(kind);
        for (const Data group : odds["groups"])
            if (!Content::table("unitkinds")[group["kind"].whole()])
                check.complain(group, "unit kind " + group["kind"].text() + " does not exist");
    }
}

}  // namespace battle
