#include "game/battle/loop/draworder.h"

#include "game/battle/bosses/fight.h"
#include "game/battle/setup/setup.h"

namespace battle {
namespace {

// A part that lies so many orders in front of any object whose name has the word.
struct PartRule {
    Word name;
    const char* part;
    int offset;
};

constexpr PartRule partRules[] = {{"mcgilgador", "mc1", 1},
                                  {"mcgilgador", "mc2", 1},
                                  {"mcspinosaur", "mc1", 1},
                                  {"mcspinosaur", "mcmasker", 2},
                                  {"mcspinosaur", "mcspines", 1},
                                  {"mcprisonbar", "mc1", 1},
                                  {"mcprojector2", "mc1", 1},
                                  {"mcprojector3", "mc1", 1},
                                  {"mcfuturercarrier", "mc2", 1},
                                  {"mcgoliath1", "mc1", 1},
                                  {"mcredmarker", "mc1", 1},
                                  {"mcknightmounted", "mc1", 0},
                                  {"mcknightmounted", "mcrider", 1},
                                  {"mcknightram", "mc1", 0},
                                  {"mcknightram", "mcrider", 1},
                                  {"mcrider", "mc1", 0},
                                  {"mcrider", "mcrider", 1},
                                  {"mcsherrifcowboy", "mc1", 0},
                                  {"mcsherrifcowboy", "mcrider", 1},
                                  {"mcsecretunluckyluke", "mc1", 0},
                                  {"mcsecretunluckyluke", "mcrider", 1},
                                  {"mcsherrifwagon", "mc1", 0},
                                  {"mcsherrifwagon", "mcrider", 1},
                                  {"mcsherrifwagon", "mcwagon", 1},
                                  {"mctower4", "mc1", 1},
                                  {"mcningen", "mc1", 0}};

// A direct child by its own name; of several that fit, the last counts.
struct ChildRule {
    Word name;
    int offset;
};

constexpr ChildRule childRules[] = {{"mcwheel", 1}, {"mcweakpoint", 1},    {"mcfunnel", -1},
                                    {"mcarm", 2},   {"mcboss2turret", -1}, {"mcboss2turret2", 1}};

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
    switch (currentStage()) {
        case 0:
            if (const Obj glow = boss.part("fxrecharge")) glow->setSortingLayer("vorl body");
            return orderPart(boss, "fxrecharge", order + 1);
        case 1: orderPart(boss, "mccanvasmader", order + 1); return orderPart(boss, "mccrate", order - 1);
        case 3: return orderPart(boss, "mc1", order + 1);
        case 4: return orderChildren(boss.part("mcweakpointanimation"), order + 1);
    }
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

}  // namespace battle
