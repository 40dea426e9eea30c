// What the attacks and impacts tables can do, and the words for it that all share.
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/attacks.h"

namespace battle {

// A wreck's fireball carries -1 until it bursts, which must not mend what it falls on.
void hitBuilding(const hitcolliderscript& attack, Object& building) {
    building.get<buildingscript>().kurangihpku(std::max(attack.wholeDamage(), 0), attack.object.position(),
                                               attack.isaclaw, attack.isalazer, attack.object.name(),
                                               attack.burndamage);
}

namespace {

using I = const Impact&;

void leaveMark(I impact) {
    if (impact.other.get<buildingscript>().mcmasker) battle->attacks.createclaweffect(impact.other, "lazer");
}

void removeParent(I impact) {
    Object& shot = impact.attack.object;
    (shot.parent() ? *shot.parent() : shot).destroy();
}

const AttackSteps words{
    {"hit", [](I i) { hitBuilding(i.attack, i.other); }},
    {"claw", leaveMark},
    {"remove", [](I i) { i.attack.object.destroy(); }},
    {"removeparent", removeParent},
    {"sound", [](I i) { battle->sounds.channelthisaudio(i.number); }},
    {"quest", [](I i) { battle->feats.cekquest(i.number, 1); }},

    {"buildingdynamiteexplosionnow", [](I i) { battle->effects.buildingdynamiteexplosionnow(i.at); }},
    {"createacidblobdrop", [](I i) { battle->effects.createacidblobdrop(i.at); }},
    {"createacidblobsplash", [](I i) { battle->effects.createacidblobsplash(i.attack.object); }},
    {"createashfiresplash", [](I i) { battle->effects.createashfiresplash(i.attack.object); }},
    {"createcarexplosion", [](I i) { battle->effects.createcarexplosion(i.at, i.attack.wholeDamage()); }},
    {"createezeratksplash", [](I i) { battle->effects.createezeratksplash(i.attack.object); }},
    {"createfireballexplosion", [](I i) { battle->effects.createfireballexplosion(i.at, i.attack.wholeDamage()); }},
    {"createfirebalring", [](I i) { battle->effects.createfirebalring(i.at, i.attack.fireballrotation); }},
    {"createfireground", [](I i) { battle->effects.createfireground(i.attack.object); }},
    {"createomegacannonexplosion",
     [](I i) { battle->effects.createomegacannonexplosion(i.at, i.attack.wholeDamage()); }},
    {"missiledust", [](I i) { battle->effects.createboss1missiledusthere(i.at); }},
};

}  // namespace

ImpactSteps::Step ImpactSteps::named(const std::string& word) {
    const auto& rows = AttackSteps::rows();
    if (const auto found = rows.find(word); found != rows.end()) return found->second.step;
    if (!Effect::exists(word)) return {};
    return [effect = Effect::named(word)](I impact) { effect.play(impact.at, {.jum = impact.number}); };
}

ImpactSteps::ImpactSteps(Data list, Check* check) {
    for (const Data entry : list) {
        const List<std::string> parts = entry.words();
        const Step step = parts.empty() ? Step{} : named(parts[0]);
        if (step) steps.add({step, parts.size() > 1 ? std::atoi(parts[1].c_str()) : 1});
        else if (check) check->complain(entry, "no step or effect called '" + entry.text() + "'");
    }
}

void ImpactSteps::run(hitcolliderscript& attack, Object& other) const {
    const Vec3 at = attack.object.position();
    for (const auto& [step, number] : steps) step({attack, other, at, number});
}

}  // namespace battle
