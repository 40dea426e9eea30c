#pragma once

#include "game/battle/loop/view.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/doomterra/doomterra.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/iceshardscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/quests.h"
#include "tests/vorls/provingground.h"

namespace tests::doomterra {

using battle::battle;
using battle::Doomterra;

inline constexpr auto skill = skillOf<battle::Vorl::doomterra>;
inline constexpr auto mutation = mutationOf<battle::Vorl::doomterra>;
inline constexpr auto decoration = decorationOf<battle::Vorl::doomterra>;
inline constexpr auto skin = skinOf<battle::Vorl::doomterra>;

// Doomterra stands in an emptied street and is played by mouse and keys. Its elves rest unless asked for.
class Glade : public ProvingGround {
public:
    enum Elves { resting, atWork };

    explicit Glade(const std::string& prepare = "", Elves elves = resting)
        : ProvingGround(battle::Vorl::doomterra, prepare) {
        if (elves == atWork) return;
        for (const Obj& elf : battle::doomterrarig::worn().mcelflist) elf->get<battle::iceshardscript>().stoparmament();
    }

    static Doomterra& tree() { return battle::room<Doomterra>(); }
    static float& mana() { return battle->skills.vorlrage; }
    static bool posing() { return battle->holds.vorlwaitskillno != -1; }

    battle::humanscript& soldier(float x, int hp = sturdy) { return ProvingGround::soldier(x, hp); }

    void stomp() { clickAt(ahead(2, 1)); }
    void aimAt(const Object& target) { clickOn(target, true); }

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
        appearing(name, seconds, [&](Object& one) { damages.add(one.get<battle::hitcolliderscript>().wholeDamage()); });
        return damages;
    }
};

}  // namespace tests::doomterra
