#include "game/battle/loop/draworder.h"

#include "game/battle/bosses/fight.h"

namespace battle {
namespace {

// A part that lies so many orders in front of any object whose name has the word.
struct PartRule {
    Word name;
    const char* part;
    int offset;
};

constexpr PartRule partRules[] = {{Word("mcgilgador"), "mc1", 1},
                                  {Word("mcgilgador"), "mc2", 1},
                                  {Word("mcspinosaur"), "mc1", 1},
                                  {Word("mcspinosaur"), "mcmasker", 2},
                                  {Word("mcspinosaur"), "mcspines", 1},
                                  {Word("mcprisonbar"), "mc1", 1},
                                  {Word("mcprojector2"), "mc1", 1},
                                  {Word("mcprojector3"), "mc1", 1},
                                  {Word("mcfuturercarrier"), "mc2", 1},
                                  {Word("mcgoliath1"), "mc1", 1},
                                  {Word("mcredmarker"), "mc1", 1},
                                  {Word("mcknightmounted"), "mc1", 0},
                                  {Word("mcknightmounted"), "mcrider", 1},
                                  {Word("mcknightram"), "mc1", 0},
                                  {Word("mcknightram"), "mcrider", 1},
                                  {Word("mcrider"), "mc1", 0},
                                  {Word("mcrider"), "mcrider", 1},
                                  {Word("mcsherrifcowboy"), "mc1", 0},
                                  {Word("mcsherrifcowboy"), "mcrider", 1},
                                  {Word("mcsecretunluckyluke"), "mc1", 0},
                                  {Word("mcsecretunluckyluke"), "mcrider", 1},
                                  {Word("mcsherrifwagon"), "mc1", 0},
                                  {Word("mcsherrifwagon"), "mcrider", 1},
                                  {Word("mcsherrifwagon"), "mcwagon", 1},
                                  {Word("mctower4"), "mc1", 1},
                                  {Word("mcningen"), "mc1", 0}};

// A direct child by its own name; of several that fit, the last counts.
struct ChildRule {
    Word name;
    int offset;
};

constexpr ChildRule childRules[] = {{Word("mcwheel"), 1}, {Word("mcweakpoint"), 1},    {Word("mcfunnel"), -1},
                                    {Word("mcarm"), 2},   {Word("mcboss2turret"), -1}, {Word("mcboss2turret2"), 1}};

void orderPart(Object& whole, const char* key, int order) {
    if (const Obj part = whole.part(key)) part->setOrder(order);
}

void orderChildren(Obj parent, int order) {
    if (!parent) return;
    for (Object* child : parent->inside()) child->setOrder(order);
}

// Each stake stands at its own depth.
void orderStakes(Obj body, int order) {
    if (!body) return;
    for (Object* child : body->inside()) {
        if (child->nameHas("mcstake")) child->setOrder(orderAtHeight(child->y()));
        if (child->nameHas("mcwheel")) orderChildren(child, order + 1);
    }
}

void orderBoss(Object& boss, int order) {
    if (const Obj glow = boss.part("fxrecharge")) glow->setSortingLayer("vorl body");
    orderPart(boss, "fxrecharge", order + 1);
}

}  // namespace

int orderAtHeight(float y) { return ceilwhole(y * -100 + 10000); }

int sortthis(Object& obj) {
    const int order = orderAtHeight(obj.y());
    obj.setOrder(order);
    if (obj.childCount() == 0) return order;

    if (obj.nameHas("mcstreetstake") || obj.nameHas("mcplanteater")) orderStakes(obj.part("mcrealbody"), order);
    for (const PartRule& rule : partRules)
        if (obj.nameHas(rule.name)) orderPart(obj, rule.part, order + rule.offset);
    if (obj.nameHas("mcsherrifwagon")) orderChildren(obj.part("mcwagon"), order + 2);
    for (Object* child : obj.inside())
        for (const ChildRule& rule : childRules)
            if (child->nameHas(rule.name)) child->setOrder(order + rule.offset);
    if (battle && battle->fight.mcboss.get() == &obj) orderBoss(obj, order);
    return order;
}

bool facesABoss() { return battle->fight.onbossfight || BossRow::current().arena == BossRow::wholeStage; }

void passBehindFaces(Object& object, int order) {
    object.setSortingLayer("behind faces");
    object.setOrder(order);
}

void passBehindBosses(Object& object) {
    constexpr int overTheRoad = 950;  // its marks and its shadows
    object.setSortingLayer("vorl back");
    if (object.order() < overTheRoad) object.setOrder(overTheRoad);
}

}  // namespace battle
