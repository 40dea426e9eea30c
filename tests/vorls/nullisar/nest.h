#pragma once

#include "game/battle/vorl/nullisar/nullisar.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/vorls/provingground.h"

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
class Nest : public Nursery {
public:
    explicit Nest(const std::string& prepare = "", int stage = 0) : Nursery(battle::Vorl::nullisar, prepare, stage) {}

    static humanscript& bystander(float x, int hp = sturdy) { return bystanderAt(ahead(x, -0.5f), hp); }

    // Whatever it costs.
    void cast(int slot) {
        battle::Skills& skills = battle->skills;
        skills.vorlrage = skills.vorlragetemp = std::max<float>(skills.vorlragetemp, skills.cost(slot));
        skills.btnskilllist[slot]->get<battle::skillscript>().cd = 0;
        Nursery::cast(slot);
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

    static void kill(humanscript& ally) {
        while (!ally.dead) ally.kurangihpsummon(-sturdy);
    }
};

}  // namespace tests::nullisar
