#include "game/battle/loop/health.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "tests/battle/shootingrange.h"

#include <gtest/gtest.h>

namespace {

using battle::battle;
using tests::ShootingRange;

TEST(Heard, EveryBlowHitAndFallHasItsSound) {
    const auto skill = [](int slot) {
        return [slot](ShootingRange& game) {
            game.building();
            battle->tick.camerawait = battle->tick.cameratimer();
            battle->skills.btnskilllist[slot]->show();
            battle->skills.preuseskill(slot);
        };
    };
    const auto clawAt = [](const char* tipe, int hp) {
        return [=](ShootingRange& game) {
            game.building(tipe, 2.2f, hp);
            battle->attacks.vorlgomeleeattack();
        };
    };
    const auto shotBy = [](const char* key) {
        return [key](ShootingRange& game) { game.bullet(key, 10).object.setPosition(game.ahead(0, 0.6f)); };
    };
    const struct {
        const char* what;
        List<int> sounds;
        std::function<void(ShootingRange&)> deed;
    } cases[]{
        {"a step", {21}, [](ShootingRange&) { battle::theVorl().gowalk(); }},
        {"a claw on a wall", {7, 10}, clawAt("small", 1000)},
        {"a house that falls", {8, 9}, clawAt("small", 1)},
        {"the horn", {6}, [](ShootingRange& game) { battle->attacks.vorlgorangedattack(game.ahead(4)); }},
        {"a rifle's hit", {17}, shotBy("mcbullet1")},
        {"a rocket's hit", {20}, shotBy("mcbullet2")},
        {"the suck", {13}, skill(0)},
        {"a fireball", {30}, skill(1)},
        {"the shock wave", {28, 57}, skill(2)},
        {"the shield, up and down", {25, 12}, skill(3)},
        {"the charge", {56}, skill(4)},
        {"the vorl's fall", {21}, [](ShootingRange&) { battle->health.kurangihpvorl(-99999); }},
    };
    std::string everySkill = "set vorllevel[0] 40\n";
    for (int slot = 0; slot < 5; ++slot) everySkill += "set vorlskilllvl[0][" + numText(slot) + "] 0\n";
    for (const auto& row : cases) {
        ShootingRange game{0, everySkill};
        battle::theVorl().goidle();
        battle->skills.vorlrage = battle->skills.vorlragetemp;
        List<int> before;
        for (const int sound : row.sounds) before.add(Sound::timesPlayed(sound));
        row.deed(game);
        game.run(3.1f);
        for (int i = 0; i < before.size(); ++i)
            EXPECT_GT(Sound::timesPlayed(row.sounds[i]), before[i]) << row.what << ", sound " << row.sounds[i];
    }
}

TEST(Heard, ABirdThatCannotShakeOffTheVorlFallsSilentAboveThePicture) {
    constexpr int flutter = 16;
    ShootingRange game;
    const Obj bird = spawn(Template::named("mcburd"), game.ahead(1));
    const int before = Sound::timesPlayed(flutter);
    game.afterFrame = [&] {
        if (bird) bird->setX(game.ahead(1).x);
    };
    game.run(6);
    const int flown = Sound::timesPlayed(flutter);
    EXPECT_GT(flown, before);
    game.run(1);
    EXPECT_EQ(Sound::timesPlayed(flutter), flown);
}

TEST(Heard, OfASprintOnlyEverySecondStepThunders) {
    constexpr int step = 21;
    ShootingRange game;
    battle::theVorl().gowalk();
    battle::theVorl().mcparent->animator().speed = 4.8f;  // eight steps a second
    const int before = Sound::timesPlayed(step);
    game.run(2);
    EXPECT_NEAR(Sound::timesPlayed(step) - before, 8, 1);
}

}  // namespace
