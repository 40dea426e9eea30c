// The sixth boss: smash free, repeat the commands, step off what is marked, and go up to him.
#include "game/battle/bosses/boss6/boss6.h"
#include "game/battle/bosses/boss6/commandpuzzle.h"
#include "game/battle/bosses/boss6/godfeet.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/stage.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/support/simpleplayer.h"

namespace tests {
namespace {

using battle::battle;
using battle::CommandPuzzle;
using battle::View;

const Template fxgodlazerpillar{"fxgodlazerpillar"}, fxcloudsword{"fxcloudsword"};
const Template mcboss2shotmarker{"mcboss2shotmarker"};

bool fightsTheKing() {
    return battle->fight.onbossfight && !battle->cinematicmode && battle->fight.mcboss->find<battle::Boss6>();
}

bool brawls() { return battle::Moves::current().brawls; }

bool smashFree(SimplePlayer& hands) {
    const Obj button = battle::room<battle::GodFeet>().btnsmashstomped;
    if (!button->active()) return false;
    while (button && button->active()) {
        if (hands.player.byPad) hands.player.pressBinding(0);
        else hands.player.clickAt(button->position());
        hands.player.run(0.1f);
    }
    return true;
}

bool repeatCommands(SimplePlayer& hands) {
    static const char* const buttons[]{"btngodup", "btngodleft", "btngodbot", "btngodright"};
    static std::array<int, CommandPuzzle::slots> seen;
    const CommandPuzzle& puzzle = battle::room<CommandPuzzle>();
    if (!puzzle.mcgodpuzzlemader->active()) return false;
    const bool asked = puzzle.mcgodpuzzlebuttonmader->active();
    for (int slot = 0; slot < CommandPuzzle::slots; ++slot) {
        const Object& sign = *puzzle.mcgodpuzzlecommandlist[slot]->part("mc1");
        if (!asked && sign.active() && sign.state() <= CommandPuzzle::right) seen[slot] = sign.state();
        if (!asked || sign.active()) continue;
        if (hands.solvesPuzzles) hands.press(buttons[seen[slot]], 0);
        break;
    }
    return true;
}

List<float> markedPlaces() {
    List<float> places;
    for (const Object* holder : World::roots())
        if (holder->isCopyOf(fxgodlazerpillar) || holder->isCopyOf(fxcloudsword)) places.add(holder->x());
    for (const Object* thing : Camera::object().inside())
        if (thing->isCopyOf(mcboss2shotmarker)) places.add(thing->x());
    return places;
}

// The nearest place to `wanted` where no mark lies under the vorl.
std::optional<float> freePlaceNear(float wanted) {
    constexpr float margin = 0.4f, stride = 0.1f;
    const float x = battle->mcvorl->x();
    const Box body = battle->mcvorl->collider().bounds();
    const float behind = x - body.left + margin;
    const float ahead = std::max(body.right, battle::theVorl().mcbodyblocker->collider().bounds().right) - x + margin;
    const List<float> marks = markedPlaces();
    for (float away = 0; away < 2 * Camera::halfWidth(); away += stride)
        for (const float place : {wanted - away, wanted + away}) {
            const auto under = [&](float mark) { return mark > place - behind && mark < place + ahead; };
            if (place >= View::vorlPlace() - stride && place <= View::right() - 2 && std::ranges::none_of(marks, under))
                return place;
        }
    return {};
}

bool pours() {
    const std::string& move = battle->fight.boss().boss1beha;
    return move.ends_with("preplazer3") || move.starts_with("lazer");
}

// Clear of the stream from his mug, yet not so far that he flies after the vorl.
void keepBesideTheStream(SimplePlayer& hands) {
    constexpr float beside = 1.5f, leeway = 0.2f;
    const float way = battle->fight.mcboss->x() + beside - battle->mcvorl->x();
    const bool aims = battle->fight.boss().boss1beha.ends_with("preplazer3");
    hands.drive(aims || std::abs(way) < leeway ? 0 : way > 0 ? 1 : -1);
}

// It strikes on the way, so the turn is not used up.
bool keepItsPlace(SimplePlayer& hands) {
    if (!fightsTheKing()) return false;
    if (pours()) return keepBesideTheStream(hands), false;
    const float x = battle->mcvorl->x(), post = battle::BossFight::trap(2).x() - (brawls() ? 2.4f : 4.8f);
    const bool calm = markedPlaces().empty();
    const float way = freePlaceNear(calm ? post : x).value_or(x) - x;
    hands.drive(std::abs(way) < (calm ? 0.4f : 0.05f) ? 0 : way > 0 ? 1 : -1);
    return !calm && battle->walking.palletmovefront != 0;
}

// His angels never run out, so he comes first.
bool strikeTheKing(SimplePlayer& hands) {
    constexpr float clawReach = 3, clawHeight = 0.8f;
    if (!fightsTheKing() || battle->fight.boss().invulnerable) return false;
    const Vec3 away = battle->fight.mcboss->position() - battle->mcvorl->position();
    const bool shoots = away.x < 0 || away.x > clawReach || away.y > clawHeight;
    hands.savesSkills = pours();  // some would root it to the spot
    SimplePlayer::chosenTarget = battle->fight.boss().mcrealbody->position();
    if (!brawls()) return false;
    if (!hands.useASkill()) hands.aimAt(*SimplePlayer::chosenTarget, shoots);
    return true;
}

// Much of his city hangs in the air, above any claw.
bool shootUpwards(SimplePlayer& hands) {
    constexpr float clawHeight = 1.6f;
    if (battle::currentStage() != state::Stage::cloudNine || !brawls()) return false;
    const auto target = SimplePlayer::nearestTarget();
    if (!target || target->y < battle->mcvorl->y() + clawHeight) return false;
    if (!hands.useASkill()) hands.aimAt(*target, true);
    return true;
}

const Knack smash{smashFree}, commands{repeatCommands}, place{keepItsPlace}, king{strikeTheKing}, upwards{shootUpwards};

}  // namespace
}  // namespace tests
