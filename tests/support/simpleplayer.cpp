#include "tests/support/simpleplayer.h"

#include "game/battle/bosses/sumpuzzle.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/pools.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"

namespace tests {
namespace {

using battle::battle;

constexpr float secondsBetweenDeeds = 0.25f, clawReach = 1.8f;

// The near edge of what lives between the vorl and the fog and is closest to the vorl.
std::optional<Vec3> nearestTarget() {
    const float vorl = battle->mcvorl->x(), fog = battle->view.mcfogofwar->x();
    std::optional<Vec3> nearest;
    const auto consider = [&](const Object& thing) {
        if (!thing.active() || !thing.hasCollider() || !thing.collider().enabled()) return;
        const Box box = thing.collider().bounds();
        const Vec3 point{std::max(vorl + 0.3f, box.left + std::min(0.3f, box.width() / 2)), box.centre().y};
        if (point.x > box.right || point.x >= fog || point.y >= battle::View::top()) return;
        if (!nearest || point.x < nearest->x) nearest = point;
    };
    for (const Obj& thing : battle->pools.buildinglist)
        if (thing && thing->get<battle::buildingscript>().hp > 0) consider(*thing);
    for (const Obj& human : battle->crowd.humanlist)
        if (human && human->get<battle::humanscript>().hp > 0) consider(*human);
    return nearest;
}

}  // namespace

void SimplePlayer::act() {
    if (battle && !pressAButton() && !turnAWheel() && !useASkill()) attack();
    player.run(secondsBetweenDeeds);
}

bool SimplePlayer::playUntil(const std::function<bool()>& done, float seconds) {
    for (const long end = World::frame() + framesOf(seconds); !done(); act())
        if (World::frame() >= end) return false;
    return true;
}

bool SimplePlayer::playUntil(const std::string& condition, float seconds) {
    return playUntil([&] { return player.holds(condition); }, seconds);
}

bool SimplePlayer::pressAButton() {
    for (const char* name : {skipsStories ? "btnskipstory" : "btnstorynext", "btntutorialok", "btnnextstagedone"}) {
        if (!player.canClick(name)) continue;
        player.click(name);
        return true;
    }
    return false;
}

bool SimplePlayer::turnAWheel() {
    if (!player.canClick("btnnumba1")) return false;
    const battle::SumPuzzle& puzzle = battle->sumpuzzle;
    const int missing = puzzle.boss1puzzleresult - (puzzle.puzzle1index + 1);
    if (solvesPuzzles) player.click(missing >= 1 && missing <= 9 ? "btnnumba2" : "btnnumba1");
    return true;
}

bool SimplePlayer::useASkill() {
    const battle::Skills& skills = battle->skills;
    if (!skills.boletekenskill() || !nearestTarget()) return false;
    for (int slot = 0; slot < skills.btnskilllist.size(); ++slot) {
        if (battle::Played::skillLevel(slot) < 0 || skills.vorlrage < skills.cost(slot)) continue;
        const float before = skills.vorlrage;
        player.play("key Alpha" + numText(slot + 1));
        player.step();
        if (!battle || skills.vorlrage < before) return true;
    }
    return false;
}

void SimplePlayer::attack() {
    if (!battle->mcvorl || battle->gamepause) return;
    if (const auto target = nearestTarget())
        player.clickAt({target->x, std::max(target->y, battle::View::ground() + 0.65f)}, target->x > battle->mcvorl->x() + clawReach);
}

}  // namespace tests
