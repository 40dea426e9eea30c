// The words that the attacks and impacts tables may use, besides the rows of the effects table.
#include "game/battle/armaments/loadout.h"
#include "game/battle/bosses/boss1/boss1attacks.h"
#include "game/battle/bosses/lanemarkers.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/potions.h"
#include "game/battle/vorl/ano/ano.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/azurath/azurath.h"
#include "game/battle/vorl/nebular/nebular.h"
#include "game/battle/vorl/ragezilla/ragezilla.h"
#include "game/battle/vorl/vetteris/endings.h"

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

// A boomerang may deal only so much before it turns back.
void spendBoomerang(I impact) {
    hitcolliderscript& boomerang = impact.attack;
    boomerang.boomeranghp -= std::min(boomerang.wholeDamage(), impact.other.get<buildingscript>().hp);
    if (boomerang.boomeranghp <= 0) return boomerang.boomeranggoback();
    boomerang.boomerangonhit = impact.other;
    hitBuilding(boomerang, impact.other);
    boomerang.boomerangmovementphase = 1;
    boomerang.boomerangphaseduration = 0.05f;
    boomerang.spdx = -0.1f;
}

void removeParent(I impact) {
    Object& shot = impact.attack.object;
    (shot.parent() ? *shot.parent() : shot).destroy();
}

const std::map<std::string, void (*)(I)> words{
    {"hit", [](I i) { hitBuilding(i.attack, i.other); }},
    {"claw", leaveMark},
    {"remove", [](I i) { i.attack.object.destroy(); }},
    {"removeparent", removeParent},
    {"sound", [](I i) { battle->sounds.channelthisaudio(i.number); }},
    {"quest", [](I i) { battle->feats.cekquest(i.number, 1); }},
    {"boomerangbudget", spendBoomerang},
    {"cekmoonspearbounce", [](I i) { i.attack.cekmoonspearbounce(); }},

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

    {"createhadokensplash", [](I i) { battle->potions.createhadokensplash(i.attack.object); }},
    {"destroythisfireball", [](I i) { room<Ragezilla>().destroythisfireball(i.attack.object, i.number != 0); }},
    {"missiledust", [](I i) { room<Boss1Attacks>().createboss1missiledusthere(i.at, i.attack.object.name()); }},
    {"laneblast", [](I i) { LaneMarkers::blast(i.at, i.attack.wholeDamage()); }},
    {"cleanupboss2marker", [](I) { room<LaneMarkers>().cleanupboss2marker(); }},

    {"cekblizzarddestroyed", [](I i) { Azurath::cekblizzarddestroyed(i.at, i.attack.damage); }},
    {"createanonamatksplash", [](I i) { Ano::createanonamatksplash(i.attack.object); }},
    {"createballistacluster", [](I i) { createballistacluster(i.at, i.attack.damage); }},
    {"createclusterbombbomb", [](I i) { createclusterbombbomb(i.at, i.attack.damage); }},
    {"createnebularrockexplosion",
     [](I i) {
         Nebular::createnebularrockexplosion(i.at, i.attack.wholeDamage(), i.attack.isfireball, i.attack.burndamage);
     }},
    {"createtopcannonexplosion", [](I i) { createtopcannonexplosion(i.at, i.attack.wholeDamage()); }},
    {"destroythisdementedbomb", [](I i) { destroythisdementedbomb(i.attack.object); }},
    {"destroythisrocketsalvo", [](I i) { destroythisrocketsalvo(i.attack.object); }},
};

}  // namespace

ImpactSteps::Step ImpactSteps::named(const std::string& word) {
    if (const auto found = words.find(word); found != words.end()) return found->second;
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
