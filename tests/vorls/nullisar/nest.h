#pragma once

#include "game/battle/loop/health.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/nullisar/nullisar.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/support/yard.h"
#include "tests/vorls/purchases.h"

#include <set>

namespace tests::nullisar {

using battle::battle;
using battle::buildingscript;
using battle::humanscript;
using battle::Nullisar;

inline constexpr auto skill = skillOf<battle::Vorl::nullisar>;
inline constexpr auto mutation = mutationOf<battle::Vorl::nullisar>;
inline constexpr auto decoration = decorationOf<battle::Vorl::nullisar>;
inline constexpr auto skin = skinOf<battle::Vorl::nullisar>;

// Nullisar in an empty street, with all five skills.
class Nest : public Yard {
public:
    static constexpr int sturdy = 100000;

    explicit Nest(const std::string& prepare = "", int stage = 0)
        : Yard(stage, battle::Vorl::nullisar,
               skill(0, 0) + skill(1, 0) + skill(2, 0) + skill(3, 0) + skill(4, 0) + prepare) {}

    buildingscript& house(float ahead = 4, int hp = sturdy) {
        buildingscript& built = building(0, ahead);
        built.object.setX(battle->mcvorl->x() + ahead);
        built.hp = built.hptemp = hp;
        return built;
    }

    static humanscript& bystander(float ahead, int hp = sturdy) {
        auto& unit =
            spawn(Template::named("mcsoldier1"), battle->mcvorl->position() + Vec3{ahead, -0.5f}).get<humanscript>();
        unit.tipe = "soldier";
        unit.hp = unit.hptemp = hp;
        battle->crowd.humanlist.add(unit.object);
        return unit;
    }

    // Whatever it costs.
    void cast(int slot) {
        battle::Skills& skills = battle->skills;
        skills.vorlrage = skills.vorlragetemp = std::max<float>(skills.vorlragetemp, skills.cost(slot));
        skills.btnskilllist[slot]->get<battle::skillscript>().cd = 0;
        play("key Alpha" + numText(slot + 1));
        step();
    }

    void hatch(int count = 1) {
        for (int i = 0; i < count; ++i) {
            battle->skills.tambahivorlrage(1);
            play("press 900 300 right\nrelease");
        }
    }

    // One of that kind, out of its egg or cocoon.
    humanscript& young(const std::string& tipe = "parac") {
        hatch();
        run(1);
        if (tipe != "parac") {
            cast(tipe == "paracoptera" ? Nullisar::paracopteraSlot : Nullisar::paracoxodonSlot);
            run(2);
        }
        return battle->crowd.summonlist.back()->get<humanscript>();
    }

    static int count(std::string_view tipe) {
        return static_cast<int>(std::ranges::count_if(
            battle->crowd.summonlist, [&](const Obj& ally) { return ally->get<humanscript>().tipe == tipe; }));
    }

    void lashAt(Vec3 point) {
        clickAt(point);
        run(0.6f);
    }

    // What the house loses in the first frame in which it loses anything.
    int nextBlow(const buildingscript& target, float seconds = 8) {
        const int before = target.hp;
        until([&] { return target.hp < before; }, seconds);
        return before - target.hp;
    }

    // How many copies of the template come into the world in so many seconds; those that are there count too.
    int copiesWithin(const std::string& key, float seconds) {
        std::set<uint64_t> seen;
        for (int left = framesOf(seconds); left > 0; --left, step())
            for (const Obj& copy : Object::findAll(key + "(copy)")) seen.insert(copy->birth());
        return static_cast<int>(seen.size());
    }

    void shoot(const Object& at, int damage) {
        spawn(Template::named("mcbullet1"), at.position()).get<battle::bulletscript>().damage = damage;
        step(3);
    }

    static void kill(humanscript& ally) {
        while (!ally.dead) ally.kurangihpsummon(-sturdy);
    }
};

}  // namespace tests::nullisar
