// The third boss: remember the cards, kill the wizards first, and hit the book that has the ribbon.
#include "game/battle/bosses/boss3/boss3.h"
#include "game/battle/bosses/boss3/cardpuzzle.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/loop/view.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/moves.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;
using battle::CardPuzzle;

constexpr float clawReach = 1.8f, clawHeight = 0.8f;

battle::Boss3* archmage() {
    const auto& fight = battle->fight;
    return fight.onbossfight && fight.mcboss ? fight.mcboss->find<battle::Boss3>() : nullptr;
}

// Those with claws shoot with the second button at what is too far or too high for them, as long as they can.
void strike(SimplePlayer& hands, Vec3 target) {
    const battle::Moves& moves = battle::Moves::current();
    const Vec3 away = target - battle->mcvorl->position();
    const bool outOfReach = away.x < 0 || away.x > clawReach || away.y > clawHeight;
    hands.aimAt(target, moves.brawls && outOfReach && moves.takeShot());
}

bool playCards(SimplePlayer& hands) {
    static std::array<int, 4> seen;
    if (!archmage() || !battle->fight.card().active()) return false;
    const List<Obj>& cards = battle::room<CardPuzzle>().mcboss3card;
    int clicks = hands.solvesPuzzles ? 2 : 0;
    for (int i = 0; i < cards.size(); ++i) {
        Object& card = *cards[i];
        const auto symbol = [&] { return card.part("mc1")->state(); };
        if (!card.collider().enabled() && symbol() != CardPuzzle::back) seen[i] = symbol();
        for (; clicks > 0 && card.collider().enabled() && symbol() != seen[i]; --clicks)
            hands.player.clickAt(card.position(), hands.player.byPad);
    }
    return true;
}

bool killWizards(SimplePlayer& hands) {
    if (!archmage()) return false;
    const Object* nearest = nullptr;
    for (const Obj& human : battle->crowd.humanlist) {
        if (!human || human->x() > std::min(battle::View::fog(), nearest ? nearest->x() : battle::View::right()))
            continue;
        if (human->get<battle::humanscript>().behaviorIsOneOf({"wizardcometh", "wizardcast"})) nearest = human.get();
    }
    if (nearest) strike(hands, {nearest->x(), nearest->collider().bounds().centre().y});
    return nearest;
}

bool findTheRibbon(SimplePlayer& hands) {
    if (!archmage() || !archmage()->fakeonelist[0]->active()) return false;
    const Obj ribbon = battle->fight.mcboss->part("ribbon");
    if (ribbon->active() && !hands.useASkill()) strike(hands, ribbon->position() + Vec3{0, 0.4f});
    return true;
}

const Knack cards{playCards}, wizards{killWizards}, ribbon{findTheRibbon};

}  // namespace
}  // namespace tests
