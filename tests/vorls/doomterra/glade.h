#pragma once

#include "game/battle/loop/health.h"
#include "game/battle/loop/view.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/iceshardscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/quests.h"
#include "tests/support/yard.h"
#include "tests/vorls/purchases.h"

namespace tests::doomterra {

using battle::battle;
using battle::Doomterra;

inline constexpr auto skill = skillOf<battle::Vorl::doomterra>;
inline constexpr auto mutation = mutationOf<battle::Vorl::doomterra>;
inline constexpr auto decoration = decorationOf<battle::Vorl::doomterra>;
inline constexpr auto skin = skinOf<battle::Vorl::doomterra>;

// Doomterra stands in an emptied street and is played by mouse and keys. Its elves rest unless asked for.
class Glade : public Yard {
public:
    enum Elves { resting, atWork };
    static constexpr int sturdy = 100000;

    explicit Glade(const std::string& prepare = "", Elves elves = resting) : Yard(0, battle::Vorl::doomterra, prepare) {
        afterFrame = nullptr;
        if (elves == atWork) return;
        for (const Obj& elf : battle::theVorl().mcelflist) elf->get<battle::iceshardscript>().stoparmament();
    }

    static Doomterra& tree() { return battle::room<Doomterra>(); }
    static float& health() { return battle->health.vorlhp; }
    static float& mana() { return battle->skills.vorlrage; }
    static Vec3 ahead(float x, float y = 0) { return battle->mcvorl->position() + Vec3{x, y}; }
    static bool posing() { return battle->holds.vorlwaitskillno != -1; }

    // Its near wall stands that far ahead.
    battle::buildingscript& house(float wall, int hp = sturdy) {
        battle::buildingscript& house = building(0, wall + 3);
        house.hp = house.hptemp = hp;
        house.object.moveBy(ahead(wall).x - house.object.collider().bounds().left, 0);
        step(2);
        return house;
    }

    battle::humanscript& soldier(float x, int hp = sturdy) {
        auto& unit = spawn(Template::named("mcsoldier1"), ahead(x, -0.4f)).get<battle::humanscript>();
        unit.hp = unit.hptemp = hp;
        battle->crowd.humanlist.add(unit.object);
        step();
        unit.humanwait.stop();
        return unit;
    }

    // A rifle shot on its way to the vorl's chest.
    static void shootAtIt(int damage, float from = 3) {
        auto& bullet = spawn(Template::named("mcbullet1"), ahead(from, 0.6f)).get<battle::bulletscript>();
        bullet.damage = damage;
        bullet.spdx = -0.1f;
    }

    void stomp() { clickAt(ahead(2, 1)); }
    void aimAt(const Object& target) {
        const Vec2 middle = target.collider().bounds().centre();
        clickAt({middle.x, middle.y}, true);
    }
    void cast(int slot) { play("key Alpha" + numText(slot + 1)); }

    // What a house with its wall there loses to the deed.
    int dealt(float wall, const std::function<void(Object& house)>& deed, float seconds = 1) {
        battle::buildingscript& target = house(wall);
        deed(target.object);
        run(seconds);
        return sturdy - target.hp;
    }
    int dealtByStomp() {
        return dealt(
            1.5f, [this](Object&) { stomp(); }, 0.5f);
    }
    int dealtBySkill(int slot, float wall, float seconds) {
        return dealt(
            wall, [=, this](Object&) { cast(slot); }, seconds);
    }

    // The damage of each attack object of that name that appears within the time.
    List<int> watch(const std::string& name, float seconds) {
        List<int> damages;
        List<uint64_t> seen;
        for (int left = framesOf(seconds); left > 0; --left, step())
            for (const Obj& one : Object::findAll(name + "(copy)")) {
                if (seen.contains(one->birth())) continue;
                seen.add(one->birth());
                damages.add(one->get<battle::hitcolliderscript>().wholeDamage());
            }
        return damages;
    }

    static int copiesOf(const std::string& name) { return Object::findAll(name + "(copy)").size(); }
};

}  // namespace tests::doomterra
