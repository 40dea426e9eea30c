#pragma once

#include "game/battle/loop/health.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "tests/support/yard.h"

namespace tests {

// A yard in which the vorl can be hurt, with targets that keep still and ways to measure what happens to them.
class ProvingGround : public Yard {
public:
    static constexpr int sturdy = 100000;

    ProvingGround(int vorl, const std::string& prepare, int stage = 0) : Yard(stage, vorl, prepare) {
        afterFrame = nullptr;
    }

    static float& health() { return battle::battle->health.vorlhp; }
    static Vec3 ahead(float x, float y = 0) { return battle::battle->mcvorl->position() + Vec3{x, y}; }
    static List<Obj> copies(const std::string& name) { return Object::findAll(name + "(copy)"); }

    // Its near wall stands that far ahead.
    battle::buildingscript& house(float wall, int hp = sturdy) {
        battle::buildingscript& house = building(0, wall + 3);
        house.hp = house.hptemp = hp;
        house.object.moveBy(ahead(wall).x - house.object.collider().bounds().left, 0);
        step(2);
        return house;
    }

    battle::humanscript& soldier(float x) {
        auto& unit = spawn(Template::named("mcsoldier1"), ahead(x, -0.4f)).get<battle::humanscript>();
        unit.hp = unit.hptemp = 50;
        battle::battle->crowd.humanlist.add(unit.object);
        step();
        unit.humanwait.stop();
        return unit;
    }

    static void shootAtTheVorl(int damage, float from = 3) {
        auto& bullet = spawn(Template::named("mcbullet1"), ahead(from, 0.6f)).get<battle::bulletscript>();
        bullet.damage = damage;
        bullet.spdx = -0.1f;
    }

    // What a house with its wall there loses to the deed.
    int dealt(float wall, const std::function<void()>& deed, float seconds = 0.5f) {
        battle::buildingscript& target = house(wall);
        deed();
        run(seconds);
        return sturdy - target.hp;
    }

    // How many objects of that name appear within the time.
    int appearing(const std::string& name, float seconds) {
        List<uint64_t> seen;
        for (int left = framesOf(seconds); left > 0; --left, step())
            for (const Obj& one : copies(name))
                if (!seen.contains(one->birth())) seen.add(one->birth());
        return seen.size();
    }
};

}  // namespace tests
