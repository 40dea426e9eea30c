#pragma once

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/tick.h"
#include "game/battle/setup/pools.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "tests/support/smallbattle.h"

namespace tests {

// A battle whose vorl stands still in an empty street, with whatever a test puts before it.
class ShootingRange : public SmallBattle {
public:
    explicit ShootingRange(int stage = 0, const std::string& prepare = "", int vorl = 0)
        : SmallBattle(7, stage, vorl, prepare) {
        run(1);
        battle::battle->tick.camerawait.stop();
        for (List<Obj>* things : {&battle::battle->pools.buildinglist, &battle::battle->crowd.humanlist})
            for (const Obj& thing : std::exchange(*things, {}))
                if (thing) thing->hide();
        for (const Collider* collider : std::vector(Contacts::colliders()))
            if (collider && !collider->floor() && !collider->object.isInside(*battle::battle->mcvorl) &&
                &collider->object != battle::battle->mcvorl.get())
                collider->object.hide();
        step();
    }

    static Vec3 ahead(float x, float y = 0) { return battle::battle->mcvorl->position() + Vec3{x, y}; }

    battle::buildingscript& building(const std::string& tipe = "small", float x = 4, int hp = 1000) {
        auto& building = addBuilding(0, x).get<battle::buildingscript>();
        building.tipe = tipe;
        building.hp = building.hptemp = hp;
        building.object.setX(ahead(x).x);
        return building;
    }

    // Stands where it is put and does nothing by itself.
    battle::humanscript& soldier(Vec3 at, int hp = 1000) {
        auto& unit = spawn(Template::named("mcsoldier1"), at).get<battle::humanscript>();
        unit.hp = unit.hptemp = hp;
        battle::battle->crowd.humanlist.add(unit.object);
        step();
        unit.humanwait.stop();
        unit.object.setPosition(at);
        return unit;
    }

    // High above the street, so that it touches only what `touch` tells it of.
    static battle::hitcolliderscript& attack(const std::string& kind, const std::string& name = "attack") {
        auto& attack = spawn(Template::named("mcboss2missilefunnel"), ahead(6, 4.5f)).get<battle::hitcolliderscript>();
        attack.object.setName(name);
        attack.isfireball = kind;
        attack.damage = 99.5f;
        return attack;
    }

    static battle::bulletscript& bullet(const std::string& key, int damage = 100) {
        auto& bullet = spawn(Template::named(key), ahead(6, 4)).get<battle::bulletscript>();
        bullet.damage = damage;
        return bullet;
    }

    static void touch(Component& mover, Object& other) { mover.entered(other); }

    static int copiesOf(const std::string& key) {
        const Template wanted = Template::named(key);
        return std::ranges::count_if(World::roots(),
                                     [&](const Object* root) { return root->alive() && root->isCopyOf(wanted); });
    }
};

}  // namespace tests
