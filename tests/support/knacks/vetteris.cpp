// Vetteris swaps an empty gun for the next, and thrusts its tusks at any distance.
#include "game/battle/vorl/vetteris/vetteris.h"

#include "game/battle/vorl/iceshardscript.h"
#include "game/battle/vorl/played.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::Vetteris;

bool betterOffWithAnotherGun() {
    const auto& rig = battle::vetterisrig::worn();
    const List<Obj> guns{rig.mcturret, rig.mccannon, rig.mctopcannon};
    const auto loaded = [](const Obj& gun) { return gun->activeSelf() && gun->get<battle::iceshardscript>().ammo > 0; };
    return !loaded(guns[battle::room<Vetteris>().vetterisweaponmode]) && std::ranges::any_of(guns, loaded);
}

bool swapOrThrust(SimplePlayer& hands) {
    const auto target = SimplePlayer::worstTarget();
    if (target && !hands.useASkill()) hands.aimAt(*target, betterOffWithAnotherGun());
    return true;
}

const Knack gunner{battle::Vorl::vetteris, swapOrThrust};
const Wishes wishes{battle::Vorl::vetteris, 10, {0, 1, 9}};

}  // namespace
}  // namespace tests
