#include "tests/support/simpleplayer.h"

#include "game/battle/bosses/boss1/sumpuzzle.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/pools.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/ui/transition.h"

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
    if (Scenes::current() == "upgrade" && !ui::Transition::leaving()) {
        shop();
        goToTheFirstCity();
    } else if (!pressAButton() && battle && !turnAWheel() && !useASkill()) {
        attack();
    }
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

bool SimplePlayer::press(const std::string& button, float secondsAfter) {
    if (!player.canClick(button)) return false;
    player.click(button);
    player.run(secondsAfter);
    return true;
}

// A level of each in turn, for as long as one can be had.
void SimplePlayer::buyAll(const std::string& kind, int count, const std::string& buy, const std::string& close) {
    const auto purse = [this] { return std::pair(player.value("vorlpts[0]"), player.value("vorlskillpts[0]")); };
    for (std::pair before(-1.0, -1.0); before != purse();) {
        before = purse();
        for (int number = 1; number <= count; ++number) {
            if (!press(kind + numText(number))) continue;
            press(buy, 1);
            press(close);
        }
    }
}

void SimplePlayer::shop() {
    player.run(1.5f);
    press("btntutorialupgradeok");
    player.play("click btnmutations\nrun 2");
    buyAll("btnmutation", 11, "btnmutationupgrade", "btnmutationcancel");
    player.play("click btnmutationbackidle\nrun 2\nclick btnskills\nrun 2");
    buyAll("btnskillshow", 5, "btnskillupgrade", "btnskillclose");
    player.play("click btnskilltoidle\nrun 2");
}

void SimplePlayer::goToTheFirstCity() {
    player.play("click btncities\nrun 3\nclick btncity1\nrun 1\nclick btncitygo\nuntil scene ingame 5");
}

bool SimplePlayer::pressAButton() {
    for (const char* name :
         {skipsStories ? "btnskipstory" : "btnstorynext", "btntutorialok", "btnnextstagedone", "btnnextresult"}) {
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
        player.clickAt({target->x, std::max(target->y, battle::View::ground() + 0.65f)},
                       target->x > battle->mcvorl->x() + clawReach);
}

namespace {

std::string joined(const List<std::string>& words, int count) {
    std::string line;
    for (int i = 0; i < count; ++i) line += '"' + words[i] + "\" ";
    return line;
}

// `play 30` plays for so many seconds, `play CONDITION 30` until the condition holds.
const DriveLine playLine{"play", [](Player& player, const List<std::string>& words) {
                             const float seconds = std::stof(words.back());
                             SimplePlayer hands(player);
                             if (words.size() == 1) hands.playUntil([] { return false; }, seconds);
                             else if (const std::string condition = joined(words, words.size() - 1);
                                      !hands.playUntil(condition, seconds))
                                 player.play("expect " + condition);
                         }};
const DriveLine shopLine{"shop", [](Player& player, const List<std::string>&) { SimplePlayer(player).shop(); }};

}  // namespace

}  // namespace tests
