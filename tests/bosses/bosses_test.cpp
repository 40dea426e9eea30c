// What every boss has to pass. Each has a row in `bosses`.
#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/pools.h"
#include "game/battle/vorl/ragezilla/ragezilla.h"
#include "game/state/secrets.h"
#include "game/state/stage.h"
#include "tests/support/bossfight.h"
#include "tests/support/simpleplayer.h"
#include "tests/vorls/everyvorl.h"

#include <gtest/gtest.h>

#include <random>
#include <set>

namespace tests {
namespace {

using battle::battle;
using battle::buildingscript;
using state::Stage;

// Each row feeds every TEST_P below through GetParam(): `stage` and `level` go into the setup
// script that levels() writes, `moves` gives StaysDeadWhateverItWasDoing one battle per entry, and
// `lastScene` is the scene that must follow a win.
struct Boss {
    int stage;
    int level;                       // of the vorl that is to beat it
    std::vector<std::string> moves;  // values of `boss1beha`; it is killed in each
    const char* lastScene = "result";
    bool longFight = false;  // its vorl has all its skills; only with VORL_SEEDS does vorl 0 go without
};

// TheFaceStaysBeforeTheBodyThatDiesInFront picks its rows with bosses[stage], so the rows must
// stand in the order of their stage numbers, without gaps.
const Boss bosses[]{
    {Stage::sunnyside, 20, {"lazer", "summonsoldier", "walknow", "powerdown"}},
    {Stage::dustyGulch,
     30,
     {"boss2funnelshot", "boss2movebackward", "boss2moveforwarddecider", "boss2punch", "boss2waitpunch",
      "boss2explode"}},
    {Stage::highkeep,
     30,
     {"boss3wavenow", "boss3summonarmynow", "boss3blueforeverwait", "boss3greenforeverwait", "boss3gofakeoneshoot",
      "boss3goultimatewait"}},
    {Stage::fossilFalls, 50, {"onslashu", "walkback", "goshakey", "lightingsmall", "onsummon", "ultimatenow"}},
    {Stage::neonHarbor, 50, {"opentoshoot", "summonnow", "lazerleft", "onblast", "gofront", "justhold"}},
    {Stage::cloudNine,
     50,
     {"prepswordidle", "waitpreplazer1", "waitpreplazer2", "lazerright", "prepslash", "goflytop", "backright", "weak"},
     "ending",
     true},
};

// GoogleTest finds this by argument-dependent lookup and uses it to print the parameter. Without
// it a failure would show the raw bytes of the row.
void PrintTo(const Boss& row, std::ostream* out) { *out << "stage " << row.stage; }

// Looked up afresh at each call through the global `battle`, so it may only be used while there is
// a battle with a boss in it.
buildingscript& boss() { return battle->fight.boss(); }

// Writes script lines for Player. Every line ends in a newline, also when no skills are added, so
// a caller can append a further "set" directly.
std::string levels(const Boss& row, int vorl) {
    const std::string skills =
        row.longFight && (seeds().size() == 1 || vorl != 0) ? "maxout " + numText(vorl) + "\n" : "";
    return "set vorllevel[" + numText(vorl) + "] " + numText(row.level) + "\nset vorlcityreached[" + numText(vorl) +
           "] " + numText(row.stage) + "\n" + skills;
}

// The exact numbers catch a victory that is counted twice. levels() set vorlcityreached to
// row.stage, so one win leaves row.stage + 1 and a second would go beyond it.
void expectOneVictory(Player& player, const Boss& row, int vorl = 0) {
    EXPECT_EQ(player.value("stagewin"), 1);
    EXPECT_EQ(player.value("vorlstatsofdestruction[2]"), 1);
    EXPECT_EQ(player.value("vorlcityreached[" + numText(vorl) + "]"), row.stage + 1);
    EXPECT_TRUE(state::splashscript::secrets.complete(10 + row.stage)) << "the city's secret";
}

class EveryBoss : public testing::TestWithParam<Boss> {
protected:
    // From the checkpoint; with VORL_SEEDS from the first land, once for each seed.
    void beat(int vorl, bool byPad) {
        const Boss& row = GetParam();
        for (const int seed : seeds()) {
            SCOPED_TRACE("seed " + numText(seed));
            // The comparison supplies the value for the checkpoint: 1 when there is a single seed,
            // 0 when there are several.
            SmallBattle player(seed, row.stage, vorl,
                               levels(row, vorl) + "set citycheckpointselected " + numText(seeds().size() == 1));
            if (byPad) player.usePad();
            player.play("set vorlhptemp 9000000\nset vorlhp 9000000");
            // Refills the vorl after each frame, so the test asks whether the boss can be beaten
            // and not whether the vorl lives long enough. The hook stays in place after the
            // battle, hence the check of `battle`.
            player.afterFrame = [] {
                if (battle) battle->health.vorlhp = battle->health.vorlhptemp;
            };
            SimplePlayer hands(player);
            ASSERT_TRUE(hands.playUntil("onbossfight == 1", 2000));
            ASSERT_TRUE(hands.playUntil("stagewin == 1", 4000)) << boss().boss1beha << " at " << boss().hp;
            // The victory is judged only after the last scene has come up, so anything counted
            // twice on the way there is seen too.
            ASSERT_TRUE(hands.playUntil([&] { return Scenes::current() == row.lastScene; }, 60));
            expectOneVictory(player, row, vorl);
        }
    }
};

TEST_P(EveryBoss, IsBeatenWithClaws) { beat(battle::Vorl::ragezilla, false); }
TEST_P(EveryBoss, IsBeatenWithoutClaws) { beat(battle::Vorl::azurath, false); }
TEST_P(EveryBoss, IsBeatenWithAPad) { beat(battle::Vorl::ragezilla, true); }

// By a blow on whatever of it can be hit; where nothing can, as by a fire that was still burning.
void killTheBoss() {
    // With one point left, whichever blow lands first is enough to kill.
    boss().hp = 1;
    for (const Obj& thing : List<Obj>(battle->pools.buildinglist))
        if (thing && thing->active() && (thing == battle->fight.mcboss || thing->isInside(boss().object)) &&
            thing->hasCollider() && thing->collider().enabled())
            thing->get<buildingscript>().kurangihpku(9000, thing->position(), false, false, "", -1);
    // Where no blow landed, hp is still 1 and becomes 0. Where one did, a value already below zero
    // stays as it is.
    boss().hp = std::min(boss().hp, 0);
    // Called even if a blow has already brought about the death. The tests that go on to
    // expectOneVictory therefore also check that a repeated call does not count as another win.
    battle->defeat.bossdead();
}

// Walks down the tree of parts and stops at the first face on each branch, so nothing inside a
// face is listed. A tree without faces gives an empty list.
List<Obj> facesIn(Object& part) {
    if (part.sortingLayer() == SortingLayer("boss face")) return {part};
    List<Obj> faces;
    for (Object* child : part.inside())
        for (const Obj& face : facesIn(*child)) faces.add(face);
    return faces;
}

TEST(BossDefeat, TheFaceStaysBeforeTheBodyThatDiesInFront) {
    for (const int stage : {Stage::sunnyside, Stage::highkeep, Stage::fossilFalls, Stage::cloudNine}) {
        SCOPED_TRACE(stage);
        BossArrival player(7, stage, 0, levels(bosses[stage], 0));
        ASSERT_TRUE(SimplePlayer(player).playUntil("onbossfight == 1", 200));
        // The faces have to be gathered before the kill: facesIn() knows them by their layer, and
        // the death is expected to move them to the layer of the body.
        const List<Obj> faces = facesIn(boss().object);
        ASSERT_FALSE(faces.empty());
        killTheBoss();
        for (const Obj& face : faces) {
            EXPECT_EQ(face->sortingLayer(), boss().object.sortingLayer()) << face->name();
            // Within one layer the order decides what is drawn on top, so a face must not have a
            // lower order than the part that carries it.
            EXPECT_GE(face->order(), face->parent()->order()) << face->name();
        }
    }
}

TEST(BossDefeat, AChargingVorlStandsStill) {
    BossArrival player(7, Stage::sunnyside, battle::Vorl::ragezilla);
    ASSERT_TRUE(SimplePlayer(player).playUntil("onbossfight == 1", 200));
    battle::room<battle::Ragezilla>().goskillcharge();
    // Proves that the effect is there first. Otherwise its absence after the kill would say
    // nothing.
    player.play("run 0.1\nexpect object fxcharge");
    killTheBoss();
    player.play("expect no object fxcharge");
}

// Each move gets a fresh battle. The hook waits until boss1beha equals the move, kills the boss in
// that very frame, and the rest checks that the defeat runs through to the last scene as a single
// victory.
TEST_P(EveryBoss, StaysDeadWhateverItWasDoing) {
    const Boss& row = GetParam();
    bool sparksInView = false;  // at least once: the king may die beyond the edge
    for (const std::string& move : row.moves) {
        SCOPED_TRACE(move);
        BossArrival player(7, row.stage, 0, levels(row, 0));
        SimplePlayer hands(player);
        bool killed = false;
        player.afterFrame = [&] {
            // Has to come before the early return below, because the sparks of a dying boss appear
            // when `killed` is already true.
            if (const Obj spark = Object::find("fxbosspopspark(copy)"))
                sparksInView |= Camera::view().contains(spark->position().xy());
            if (killed || !battle || !battle->fight.onbossfight) return;
            battle->health.vorlhp = battle->health.vorlhptemp;
            // Keeps the boss from dying before the awaited move comes. With hptemp 1000, an hp of
            // 199 is filled up again while 200 is left alone.
            if (boss().hp < boss().hptemp / 5) boss().hp = boss().hptemp;
            killed = boss().boss1beha == move;
            if (killed) killTheBoss();
        };
        ASSERT_TRUE(hands.playUntil([&] { return killed; }, 1500));
        ASSERT_TRUE(hands.playUntil("object mccompleted", 90));
        EXPECT_FALSE(battle->fight.card().active());
        // Sounds that loop would go on after the death unless something stops them.
        for (const char* loop : {"soundbgmbossdrill", "soundbgmpushback", "soundbgmboss3powered", "soundbgmbossship"})
            EXPECT_FALSE(battle->sounds.mcloops->part(loop)->sound().isPlaying()) << loop;
        ASSERT_TRUE(hands.playUntil([&] { return Scenes::current() == row.lastScene; }, 60));
        expectOneVictory(player, row);
    }
    EXPECT_TRUE(sparksInView);
}

// Fifty deeds a second by mouse and keys, or by pad. The pause is closed at once, so that no press leaves the battle.
class Masher {
public:
    Masher(Player& player, int seed) : player(player), dice(seed) {}

    // Of a hundred equally likely choices, 0 presses the pause binding, 1 to 29 press another
    // binding, and 30 to 99 move the stick or click. During a pause the deed is spent on sitting
    // it out and closing it.
    void deed() {
        if (battle->gamepause) return sitOutThePause();
        const int choice = below(100);
        if (choice < 1) player.pressBinding(player.byPad ? 5 : 7);
        else if (choice < 30) player.pressBinding(player.byPad ? std::array{0, 1, 2, 3, 4, 6, 7}[below(7)] : below(7));
        else if (player.byPad) stir();
        else player.clickAt(anywhere(), choice % 3 == 0);
    }

private:
    // Gives 0 to end - 1, so `end` must be above zero.
    int below(int end) { return static_cast<int>(dice() % end); }
    // Initialisers in braces are evaluated from left to right, so x is drawn before y and a seed
    // always gives the same point.
    Vec3 anywhere() { return Camera::toWorld({float(below(Screen::width())), float(below(Screen::height()))}); }

    // below(3) - 1 is -1, 0 or 1, so each axis is pushed either way or let go.
    void stir() {
        for (const char* axis : {"Horizontal", "Vertical"}) Input::reportAxis(axis, below(3) - 1);
        player.pressBinding(below(2));
    }

    void sitOutThePause() {
        // Before the boss has arrived there is no mcboss, and 0 stands in for its hp.
        const auto health = [] { return std::pair(battle->health.vorlhp, battle->fight.mcboss ? boss().hp : 0); };
        const auto before = health();
        player.run(0.3f);
        EXPECT_EQ(health(), before) << "in a pause";
        player.pressBinding(player.byPad ? 5 : 7);
    }

    Player& player;
    std::mt19937 dice;
};

TEST_P(EveryBoss, SurvivesMashingFromItsArrivalToItsEnd) {
    const Boss& row = GetParam();
    for (const int seed : seeds())
        for (const bool byPad : {false, true}) {
            SCOPED_TRACE("seed " + numText(seed) + (byPad ? " by pad" : ""));
            SmallBattle player(seed, row.stage, 0, levels(row, 0) + "set citycheckpointselected 1");
            player.play("set vorlhptemp 9000000\nset vorlhp 9000000");
            const auto near = [&] { return battle->fight.mcboss || player.holds("onpallet == 1"); };
            // Running out of frames here is not reported at once. It shows up below as "no
            // puzzle".
            for (int left = framesOf(400); left > 0 && !near(); --left) trample(player);
            if (byPad) player.usePad();

            Masher masher(player, seed);
            SimplePlayer hands(player);
            hands.skipsStories = byPad;
            // Asks `done` before each deed, so no input follows once it holds. The limit is
            // counted in World::frame(), which the deeds themselves move on, and after every 50
            // deeds the simple player acts once, unless the game is paused.
            const auto mashUntil = [&](const std::function<bool()>& done, float seconds) {
                for (const long end = World::frame() + framesOf(seconds); World::frame() < end;) {
                    for (int i = 0; i < 50; ++i) {
                        if (done()) return true;
                        masher.deed();
                    }
                    if (!done() && !battle->gamepause) hands.act();
                }
                return false;
            };
            const auto carded = [] { return battle->fight.onbossfight && battle->fight.card().active(); };
            ASSERT_TRUE(mashUntil(carded, 1500)) << "no puzzle";
            ASSERT_TRUE(mashUntil([&] { return !carded(); }, 120)) << "the puzzle hangs";
            // The result is ignored on purpose: the boss may fall within this time but need not.
            mashUntil([] { return battle->defeat.bossdefeated; }, 10);
            // Asking has an effect: each call caps the boss at 300 hp. One that healed to 5000 is
            // back at 300, one at 120 keeps 120, and the final blow still has to come from play.
            const auto won = [&] {
                boss().hp = std::min(boss().hp, 300);  // again and again, for those that heal
                return player.holds("stagewin == 1");
            };
            ASSERT_TRUE(mashUntil(won, 600)) << boss().boss1beha;
            // The last deed may have opened the pause. In that state deed() only closes it, so
            // that the battle can go on to its last scene.
            if (battle->gamepause) masher.deed();
            ASSERT_TRUE(hands.playUntil([&] { return Scenes::current() == row.lastScene; }, 60));
            expectOneVictory(player, row);
        }
}

// Test names count from one, so stage 0 runs as boss1.
INSTANTIATE_TEST_SUITE_P(Bosses, EveryBoss, testing::ValuesIn(bosses),
                         [](const auto& info) { return "boss" + numText(info.param.stage + 1); });

}  // namespace
}  // namespace tests
