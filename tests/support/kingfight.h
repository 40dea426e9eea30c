#pragma once

#include "game/battle/bosses/boss6/boss6.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/health.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/layouts.h"
#include "game/battle/setup/pools.h"
#include "game/battle/setup/stats.h"
#include "game/state/stage.h"
#include "tests/support/yard.h"

namespace tests {

// Cloud Nine, two lands before its arena.
class KingsRoad : public SmallBattle {
public:
    explicit KingsRoad(const std::string& prepare = "", int vorl = 0)
        : SmallBattle(7, state::Stage::cloudNine, vorl, prepare) {
        battle::battle->lands.vorlpositionland = battle::battle->layouts.landCount() - 2;
        play("set vorlhptemp 900000\nset vorlhp 900000");
    }

    bool trampleUntil(const std::string& condition, float seconds = 90) {
        for (int left = framesOf(seconds); !holds(condition); --left) {
            if (left == 0) return false;
            trample(*this);
        }
        return true;
    }
};

// The sixth boss's fight at its first moment, alone with a vorl without armour. He waits to be told his move.
class KingFight : public KingsRoad {
public:
    explicit KingFight(const std::string& prepare = "", int vorl = 0) : KingsRoad(prepare, vorl) {
        if (!trampleUntil("object btnstorynext")) throw LineFailed("the king never came");
        clearArena();
        run(0.5f);
        click("btnskipstory");
        battle::battle->stats.vorlarmor = 0;
        afterFrame = [this] {
            if (!battle::battle) return;
            if (waitsForOrders && boss().boss1beha == "idle") boss().boss1beha = "waitulu";
            battle::Health& health = battle::battle->health;
            damageTaken += health.vorlhptemp - health.vorlhp;
            health.vorlhp = health.vorlhptemp;
        };
        step();
        damageTaken = 0;
    }

    static battle::buildingscript& boss() { return battle::battle->fight.boss(); }
    static void clearArena() {
        List<Obj>& things = battle::battle->pools.buildinglist;
        things.remove(boss().object);
        Yard::clear();
        things.add(boss().object);
    }

    void order(battle::Boss6::Move move) { battle::Boss6::king().begin(move); }
    bool reaches(const std::string& behaviour, float seconds = 30) {
        return until([&] { return boss().boss1beha == behaviour; }, seconds);
    }

    bool waitsForOrders = true;
    float damageTaken = 0;
};

}  // namespace tests
