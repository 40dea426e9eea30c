#pragma once

#include "game/battle/loop/health.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/azurath/azurath.h"
#include "game/battle/vorl/iceshardscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/support/yard.h"
#include "tests/vorls/purchases.h"

namespace tests::azurath {

using battle::Azurath;
using battle::battle;
using battle::buildingscript;
using battle::humanscript;

inline constexpr auto skill = skillOf<battle::Vorl::azurath>;
inline constexpr auto mutation = mutationOf<battle::Vorl::azurath>;
inline constexpr auto decoration = decorationOf<battle::Vorl::azurath>;
inline constexpr auto skin = skinOf<battle::Vorl::azurath>;

inline Azurath& self() { return battle::room<Azurath>(); }

// Azurath in an empty street, with all five skills and with shards that hold their fire until told.
class Pond : public Yard {
public:
    static constexpr int sturdy = 100000;

    explicit Pond(const std::string& prepare = "")
        : Yard(0, battle::Vorl::azurath,
               skill(0, 0) + skill(1, 0) + skill(2, 0) + skill(3, 0) + skill(4, 0) + prepare) {
        for (const Obj& shard : self().iceshardnow) shard->get<battle::iceshardscript>().shardwait.stop();
    }

    static void openFire() {
        for (const Obj& shard : self().iceshardnow) {
            shard->hide();
            shard->show();
        }
    }

    buildingscript& house(float ahead = 4, int hp = sturdy) {
        buildingscript& built = building(0, ahead);
        built.object.setX(battle->mcvorl->x() + ahead);
        built.hp = built.hptemp = hp;
        return built;
    }

    static humanscript& bystander(float ahead, int hp = sturdy) {
        auto& unit =
            spawn(Template::named("mcsoldier1"), battle->mcvorl->position() + Vec3{ahead, 0}).get<humanscript>();
        unit.tipe = "soldier";
        unit.hp = unit.hptemp = hp;
        battle->crowd.humanlist.add(unit.object);
        return unit;
    }

    // Says what it cost.
    float cast(int slot) {
        battle->skills.vorlrage = battle->skills.vorlragetemp;
        battle->skills.btnskilllist[slot]->get<battle::skillscript>().cd = 0;
        play("key Alpha" + numText(slot + 1));
        return battle->skills.vorlragetemp - battle->skills.vorlrage;
    }

    humanscript& golem() {
        const int before = battle->crowd.summonlist.size();
        cast(Azurath::golemSlot);
        if (!until([&] { return battle->crowd.summonlist.size() > before; }, 1)) throw LineFailed("no golem rose");
        step();
        return battle->crowd.summonlist.back()->get<humanscript>();
    }

    // What the house loses in the first frame in which it loses anything.
    int nextBlow(const buildingscript& target, float seconds = 8) {
        const int before = target.hp;
        until([&] { return target.hp < before; }, seconds);
        return before - target.hp;
    }

    int hailOn(const buildingscript& target) {
        const int before = target.hp;
        clickAt(target.object.position() + Vec3{0, 0.7f});
        run(0.6f);
        return before - target.hp;
    }

    void shoot(const Object& at, int damage, const char* shot = "mcbullet1") {
        auto& bullet = spawn(Template::named(shot), at.position()).get<battle::bulletscript>();
        bullet.damage = damage;
        step(3);
    }

    static int copiesOf(const char* key) { return Object::findAll(std::string(key) + "(copy)").size(); }
};

}  // namespace tests::azurath
