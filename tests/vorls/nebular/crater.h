#pragma once

#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/nebular/nebular.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/vorls/provingground.h"

namespace tests::nebular {

using battle::battle;
using battle::Nebular;

inline constexpr auto skill = skillOf<battle::Vorl::nebular>;
inline constexpr auto mutation = mutationOf<battle::Vorl::nebular>;
inline constexpr auto decoration = decorationOf<battle::Vorl::nebular>;
inline constexpr auto skin = skinOf<battle::Vorl::nebular>;

// Nebular hovers in an emptied street and is played by mouse and keys.
class Crater : public ProvingGround {
public:
    static constexpr float inReach = 2.3f, outOfReach = 5;  // of a new vorl's jaw

    explicit Crater(const std::string& prepare = "") : ProvingGround(battle::Vorl::nebular, prepare) {}

    static battle::nebularrig& rig() { return battle::nebularrig::worn(); }
    static float& rocks() { return battle->skills.vorlrage; }
    static bool healing() { return battle::room<Nebular>().nebularonheal; }
    static bool hums() { return battle->sounds.soundbgmnebularonheal->sound().isPlaying(); }
    static bool slurps() { return battle->sounds.soundbgmnebularspacejaw->sound().isPlaying(); }
    static int lost(const battle::buildingscript& house) { return sturdy - house.hp; }

    // Its middle stands that far ahead.
    battle::buildingscript& house(float middle, int hp = sturdy) {
        battle::buildingscript& house = building(0, middle);
        house.hp = house.hptemp = hp;
        step(2);
        return house;
    }

    // Unlike the usual one, he goes about his business.
    battle::humanscript& soldier(float x, int hp = sturdy) {
        auto& unit = spawn(Template::named("mcsoldier1"), ahead(x, -0.4f)).get<battle::humanscript>();
        unit.hp = unit.hptemp = hp;
        battle->crowd.humanlist.add(unit.object);
        step();
        return unit;
    }

    void throwAt(const Object& target) { clickOn(target); }
    void toggleStance() { clickAt(ahead(4, 2), true); }

    // What a rifle shot of 100 takes, whatever heals meanwhile.
    float woundOf100(float from = 3) {
        auto& bullet = spawn(Template::named("mcbullet1"), ahead(from, 0.6f)).get<battle::bulletscript>();
        bullet.damage = 100;
        bullet.spdx = -0.1f;
        health() = battle->health.vorlhptemp;
        float lowest = health();
        for (int left = framesOf(from / 10 + 0.1f); left > 0; --left, step()) lowest = std::min(lowest, health());
        return battle->health.vorlhptemp - lowest;
    }

    // Where each object of that name appears within the time.
    List<Vec3> watch(const std::string& name, float seconds) {
        List<Vec3> places;
        appearing(name, seconds, [&](Object& one) { places.add(one.position()); });
        return places;
    }
};

}  // namespace tests::nebular
