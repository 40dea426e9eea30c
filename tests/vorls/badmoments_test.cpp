// Every skill of every vorl, cut short by whatever can come between; and hands that press everything.
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/layouts.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/skillscript.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/edition.h"
#include "tests/support/simpleplayer.h"
#include "tests/support/smallbattle.h"
#include "tests/vorls/everyvorl.h"

#include <gtest/gtest.h>

#include <random>
#include <set>

namespace tests {
namespace {

using battle::battle;

battle::skillscript& button(int slot) { return battle->skills.btnskilllist[slot]->get<battle::skillscript>(); }

void refresh(int slot) {
    battle->skills.tambahivorlrage(battle->skills.vorlragetemp);
    button(slot).cd = 0;
    button(slot).goready();
}

// A vorl at its top level that cannot be killed by the city, and one of its skills.
class Caster : public SmallBattle {
public:
    Caster(int vorl, int slot) : SmallBattle(7, 0, vorl, "maxout " + numText(vorl)), slot(slot) {
        play("set vorlhptemp 900000\nset vorlhp 900000");
    }

    // A skill that needs a target, an ally or a free hand is tried again while the vorl fights on.
    bool cast() {
        for (int tries = 0; tries < 200; ++tries) {
            refresh(slot);
            play("key Alpha" + numText(slot + 1));
            step();
            if (button(slot).cd > 0) return true;
            if (tries % 10 == 9) hands.act();
            else run(0.25f);
        }
        return false;
    }

    bool trampleUntil(const std::function<bool()>& done, float seconds) {
        for (int left = framesOf(seconds); !done(); trample(*this))
            if (--left < 0) return false;
        return true;
    }

    bool movesAgain() {
        if (!trampleUntil([] { return battle->holds.vorlwaitskillno == -1; }, 30)) return false;
        return trampleUntil([x = battle->mcvorl->x()] { return std::abs(battle->mcvorl->x() - x) > 0.3f; }, 30);
    }

    // The loops that never pause in so many seconds, or before the battle is left.
    std::set<std::string> endlessLoops(float seconds, const std::set<std::string>& excused = {}) {
        std::set<std::string> loops;
        for (const Obj& loop : battle->sounds.mcloops->children())
            if (!excused.contains(loop->name())) loops.insert(loop->name());
        for (const char* ofTheCity : {"soundbgmhydrant", "soundbgmsiren"}) loops.erase(ofTheCity);
        const auto silent = [](const std::string& name) {
            const SoundSource& loop = battle->sounds.mcloops->part(name)->sound();
            return !loop.isPlaying() || loop.volume == 0;
        };
        const auto over = [&] {
            if (battle) std::erase_if(loops, silent);
            return !battle || loops.empty();
        };
        until(over, seconds);
        return loops;
    }

    SimplePlayer hands{*this};

private:
    int slot;
};

const std::set<std::string> none;

class BadMoments : public testing::TestWithParam<std::tuple<int, int>> {};

TEST_P(BadMoments, ASkillBeforeAPauseAndBeforeDeath) {
    Caster game(std::get<0>(GetParam()), std::get<1>(GetParam()));
    game.run(3);
    ASSERT_TRUE(game.cast());
    game.play("key Escape\nrun 2\nexpect gamepause == 1\nkey Escape\nrun 0.5\nexpect gamepause == 0");
    EXPECT_TRUE(game.movesAgain());
    EXPECT_EQ(game.endlessLoops(30), none);

    ASSERT_TRUE(game.cast());
    battle->health.vorlraininvulnerable = battle->health.vorlpiledriverinvulnerable = false;
    battle->holds.shieldrageselama = -1;
    ASSERT_TRUE(game.until([] { return battle->health.kurangihpvorl(-9999999), battle->health.vorldead; }, 30));
    EXPECT_EQ(game.endlessLoops(2), none);
    game.play("until scene result 20");
}

TEST_P(BadMoments, ASkillBeforeTheBossItsPuzzleAndTheVictory) {
    Caster game(std::get<0>(GetParam()), std::get<1>(GetParam()));
    if (battle::Played::is(battle::Vorl::nullisar)) game.hands.act();  // three of her skills want a parac
    battle::Lands& lands = battle->lands;
    const int lastLand = battle->layouts.landCount() - 1;
    lands.vorlpositionland = lastLand - 1;
    const auto nearlyThere = [&] {
        return lands.vorlpositionland == lastLand && lands.objlastroad->x() < battle::View::centre() + 0.2f;
    };
    ASSERT_TRUE(game.trampleUntil(nearlyThere, 120));
    game.addBuilding(0, 5);  // for the skills that want something to aim at
    ASSERT_TRUE(game.cast());
    ASSERT_TRUE(game.trampleUntil([&] { return game.holds("object btnstorynext"); }, 60));
    battle::buildingscript& boss = battle->fight.boss();
    game.play("run 0.5\nclick btnskipstory");
    boss.hp = boss.hptemp = 900000;
    EXPECT_TRUE(game.movesAgain());

    // The boss decides on its puzzle when it likes, so the skill is kept running until then.
    const auto puzzleComes = [&] { return battle->fight.card().active(); };
    boss.kurangihpku(boss.hptemp / 10, boss.object.position(), false, false, "", -1);
    for (int casts = 0; !puzzleComes(); ++casts) {
        ASSERT_LT(casts, 200) << "no puzzle";
        refresh(std::get<1>(GetParam()));
        game.play("key Alpha" + numText(std::get<1>(GetParam()) + 1));
        game.until(puzzleComes, 1);
    }
    ASSERT_TRUE(game.hands.playUntil([] { return battle->skills.boletekenskill(); }, 60));
    EXPECT_TRUE(game.movesAgain());
    EXPECT_EQ(game.endlessLoops(30, {"soundbgmnebularspacejaw"}), none);  // it chews the boss for good

    if (!battle->skills.boletekenskill()) game.hands.playUntil([] { return battle->skills.boletekenskill(); }, 60);
    const auto victory = [&] {
        boss.kurangihpku(boss.hp, boss.object.position(), false, false, "", -1);
        return boss.hp <= 0;
    };
    game.cast();  // unless it has run out of what it needs
    ASSERT_TRUE(game.hands.playUntil(victory, 60));
    EXPECT_EQ(game.endlessLoops(2), none);
    EXPECT_TRUE(game.hands.playUntil("scene result", 60));
    game.play("expect stagewin == 1");
}

INSTANTIATE_TEST_SUITE_P(EveryVorl, BadMoments, testing::Combine(testing::ValuesIn(everyVorl()), testing::Range(0, 5)),
                         vorlAndNumber);

class SkillButtons : public testing::TestWithParam<int> {};

TEST_P(SkillButtons, AreBrightExactlyWhileAPressUsesTheSkill) {
    SmallBattle game(7, 0, GetParam(), "maxout " + numText(GetParam()));
    std::set<bool> seen;
    int late = 0;  // rage that is earned after the button's step colours it one frame later
    for (int round = 0; round < 150; ++round) {
        const int slot = round % 5;
        refresh(slot);
        if (round % 7 == 0) battle->skills.tambahivorlrage(-battle->skills.vorlrage);
        for (int left = framesOf(0.3f); left > 0; --left) trample(game);
        const bool wasBright = button(slot).mccanvas1->state() == 0;
        battle->skills.cekvorlskillragereq();
        const bool bright = button(slot).mccanvas1->state() == 0;
        late += bright != wasBright;
        battle->skills.preuseskill(slot);
        EXPECT_EQ(button(slot).cd > 0, bright) << "slot " << slot << " in round " << round;
        seen.insert(bright);
    }
    EXPECT_LE(late, 5);
    EXPECT_EQ(seen.size(), 2);
}

INSTANTIATE_TEST_SUITE_P(EveryVorl, SkillButtons, testing::ValuesIn(everyVorl()));

// Two minutes of presses and skills, by mouse, finger and gamepad in turn, with the price and the cooldown
// forgiven now and then.
void mash(int vorl, int seed, const std::string& prepare) {
    SmallBattle game(seed, 0, vorl, prepare);
    std::set<std::string> broken;
    game.afterFrame = [&] {
        battle->health.vorlhp = battle->health.vorlhptemp;
        for (const Invariant* invariant : Invariant::all())
            if (invariant->vorl == vorl && !invariant->holds()) broken.insert(invariant->says);
    };
    std::mt19937 dice(seed);
    const auto below = [&](int end) { return static_cast<int>(dice() % end); };
    enum Device { mouse, finger, gamepad };
    for (const Device device : {mouse, finger, gamepad}) {
        state::splashscript::edition.mobiletest = device == finger;
        state::splashscript::settings.vorlcontrollermode = device == gamepad;
        const List<std::string>& pad = state::splashscript::settings.vorlcontrollermapping[1];
        for (const long end = World::frame() + framesOf(40); World::frame() < end; game.step(1 + below(12))) {
            const int deed = below(100), slot = below(5);
            const Vec3 anywhere = Camera::toWorld({float(below(Screen::width())), float(below(Screen::height()))});
            if (battle->gamepause) game.play("key Escape");  // a click has found the menu, and the next might leave
            else if (deed < 1 && device == mouse) game.play("key Escape\nrun 0.3\nkey Escape");
            else if (deed < 6) refresh(slot);
            else if (device == gamepad) game.play("key " + pad[slot] + (deed < 15 ? " down" : ""));
            else if (deed < 40) game.play("key Alpha" + numText(slot + 1));
            else if (device == mouse) game.clickAt(anywhere, deed % 3 == 0);
            else game.clickAt(deed % 3 == 0 ? battle::theVorl().mcclickablepos->position() : anywhere);
        }
    }
    EXPECT_EQ(broken, none);
}

class Mashing : public testing::TestWithParam<std::tuple<int, int>> {};

TEST_P(Mashing, AtTheTopLevel) {
    const auto [vorl, seed] = GetParam();
    mash(vorl, seed, "maxout " + numText(vorl));
}

TEST_P(Mashing, WithoutMutationsAndWithSkillsBeyondTheirTables) {
    const auto [vorl, seed] = GetParam();
    const std::string own = "[" + numText(vorl) + "][";
    std::string prepare;
    for (int mutation = 0; mutation < 11; ++mutation)
        prepare += "set vorlmutationlvl" + own + numText(mutation) + "] -1\n";
    for (int slot = 0; slot < 5; ++slot) prepare += "set vorlskilllvl" + own + numText(slot) + "] 99\n";
    mash(vorl, seed, prepare);
}

INSTANTIATE_TEST_SUITE_P(EveryVorl, Mashing,
                         testing::Combine(testing::ValuesIn(everyVorl()), testing::ValuesIn(seeds())), vorlAndNumber);

}  // namespace
}  // namespace tests
