#pragma once

#include "game/battle/vorl/azurath/azurath.h"
#include "game/battle/vorl/iceshardscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/vorls/provingground.h"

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
class Pond : public Nursery {
public:
    explicit Pond(const std::string& prepare = "", int stage = 0) : Nursery(battle::Vorl::azurath, prepare, stage) {
        for (const Obj& shard : self().iceshardnow) shard->get<battle::iceshardscript>().shardwait.stop();
    }

    static void openFire() {
        for (const Obj& shard : self().iceshardnow) {
            shard->hide();
            shard->show();
        }
    }

    static humanscript& bystander(float x, int hp = sturdy) { return bystanderAt(ahead(x), hp); }

    // Says what it cost.
    float cast(int slot) {
        battle->skills.vorlrage = battle->skills.vorlragetemp;
        battle->skills.btnskilllist[slot]->get<battle::skillscript>().cd = 0;
        Nursery::cast(slot);
        return battle->skills.vorlragetemp - battle->skills.vorlrage;
    }

    humanscript& golem() {
        const int before = battle->crowd.summonlist.size();
        cast(Azurath::golemSlot);
        if (!until([&] { return battle->crowd.summonlist.size() > before; }, 1)) throw LineFailed("no golem rose");
        step();
        return battle->crowd.summonlist.back()->get<humanscript>();
    }

    int hailOn(const buildingscript& target) {
        const int before = target.hp;
        clickAt(target.object.position() + Vec3{0, 0.7f});
        run(0.6f);
        return before - target.hp;
    }
};

}  // namespace tests::azurath
