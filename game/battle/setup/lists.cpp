#include "game/battle/setup/lists.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/setup/stage.h"

namespace battle {

const TemplateList Lists::mcblightwarriorlist{"mcblightwarriorlist"};
const TemplateList Lists::obeliskanimatorlist{"obeliskanimatorlist"};
const TemplateList Lists::fxfissuresmalllist{"fxfissuresmalllist"};
const TemplateList Lists::fxerruptionmeteorlist{"fxerruptionmeteorlist"};
const TemplateList Lists::fxningendeathlist{"fxningendeathlist"};
const TemplateList Lists::fxfrostnovalist{"fxfrostnovalist"};
const TemplateList Lists::mcningenlist{"mcningenlist"};
const TemplateList Lists::mciceshardlist{"mciceshardlist"};
const TemplateList Lists::fxrageshieldlist{"fxrageshieldlist"};
const TemplateList Lists::fxrageshieldbrokenlist{"fxrageshieldbrokenlist"};
const TemplateList Lists::fxfireballlist{"fxfireballlist"};
const TemplateList Lists::mcparaclist{"mcparaclist"};
const TemplateList Lists::mcparacopteralist{"mcparacopteralist"};
const TemplateList Lists::mcparacoxodonlist{"mcparacoxodonlist"};
const TemplateList Lists::fxacidbloblist{"fxacidbloblist"};
const TemplateList Lists::mcvorllist{"mcvorllist"};
const TemplateList Lists::vorldeathlist{"vorldeathlist"};
const TemplateList Lists::mcforegroundlist{"mcforegroundlist"};
const TemplateList Lists::mcbosslist{"mcbosslist"};
const TemplateList Lists::armamentlinkage{"armamentlinkage"};
const TemplateList Lists::wingsauranimatorliste{"wingsauranimatorliste"};

static const TemplateList boomerangPairs{"fxboomeranglist"};
static const TemplateList bossRoads{"mcroadbosslist"};

static const List<Template>& ofStage(const char* list, int stage) { return TemplateList::named(list + numText(stage)); }

const Template& Lists::fxboomeranglist(int skin, bool rapier) { return boomerangPairs[2 * skin + (rapier ? 1 : 0)]; }

void Lists::load() {
    for (int stage = 0; stage < Stage::count; ++stage) {
        mcroadlist.add(ofStage("mcroadlist", stage));
        mchumanlist.add(ofStage("mchumanlist", stage));
    }
    mcroadbosslist = bossRoads.all();
}

static void checkRoad(Check& check, const Template& road) {
    if (!road) return;
    if (road.size().x != 800) check.complain(road.data(), "the road '" + road.key() + "' must be 800 pixels wide");
    for (const char* part : {"mcroad1", "mcroad2", "mcroad3", "mc1", "mc2"})
        if (!Check::part(road.data(), part))
            check.complain(road.data(), "the road '" + road.key() + "' needs a part '" + part + "'");
}

CONTENT_CHECK(roads) {
    for (int stage = 0; stage < Stage::count; ++stage) {
        for (const Template& road : ofStage("mcroadlist", stage)) checkRoad(check, road);
        const Template& arena = bossRoads[stage];
        checkRoad(check, arena);
        if (!arena || BossRow::of(stage).arena != BossRow::road) continue;
        for (const char* trap : {"mcroadtrap1", "mcroadtrap2"})
            if (!Check::part(arena.data(), trap))
                check.complain(arena.data(), "the boss road '" + arena.key() + "' needs a part '" + trap + "'");
    }
}

}  // namespace battle
