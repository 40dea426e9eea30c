// Ezer's beams, obelisks and skills, what his den sells, and his quests.
#include "game/battle/loop/coins.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/stats.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/vorl/ezer/ezer.h"
#include "game/battle/vorl/ezer/obelisk.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/edition.h"
#include "game/state/quests.h"
#include "tests/vorls/everyvorl.h"
#include "tests/vorls/provingground.h"

#include <gtest/gtest.h>

#include <set>

namespace tests::ezer {
namespace {

using battle::battle;
using battle::Ezer;
using battle::theVorl;

constexpr auto skill = skillOf<battle::Vorl::ezer>;
constexpr auto mutation = mutationOf<battle::Vorl::ezer>;
constexpr auto decoration = decorationOf<battle::Vorl::ezer>;
constexpr auto skin = skinOf<battle::Vorl::ezer>;

Ezer& him() { return battle::room<Ezer>(); }
battle::ezerrig& rig() { return battle::ezerrig::worn(); }
int facesShown() { return rig().mcface1->sprite().visible + rig().mcface2->sprite().visible; }

const Invariant bars{battle::Vorl::ezer, "an obelisk's bar is between empty and full", [] {
                         return std::ranges::all_of(him().obelisklist, [](const Obj& obelisk) {
                             const float share = obelisk->part("mc6")->scale().x;
                             return share >= 0 && share <= 1;
                         });
                     }};
const Invariant faces{battle::Vorl::ezer, "one face is drawn, or else the gate", [] {
                          const Object& gate = *rig().mcfaceskill;
                          return facesShown() + (gate.activeSelf() && gate.started()) >= 1 && facesShown() <= 1;
                      }};
const Invariant mortal{battle::Vorl::ezer, "only the light makes him invulnerable",
                       [] { return !battle->health.vorlraininvulnerable || him().lightofnuduration != -1; }};

const std::string alone = mutation(2, -1), threeObelisks = mutation(2, 4), noRecharge = mutation(4, -1);
const std::string harmlessObelisks = mutation(3, -1);

// Ezer hovers in an emptied street and is played by mouse and keys.
class Temple : public ProvingGround {
public:
    explicit Temple(const std::string& prepare = "") : ProvingGround(battle::Vorl::ezer, prepare) {
        for (const Obj& shot : copies("fxobelisklazer")) shot->destroy();
        for (const Obj& one : him().obelisklist) one->get<battle::Obelisk>().recharge();
    }

    static float& faith() { return battle->skills.vorlrage; }
    static battle::Obelisk& obelisk(int which = 0) { return him().obelisklist[which]->get<battle::Obelisk>(); }

    // No frame passes, so the obelisks have not seen it.
    battle::buildingscript& house(float wall, int hp = sturdy) {
        battle::buildingscript& house = building(0, wall + 3);
        house.hp = house.hptemp = hp;
        house.object.moveBy(ahead(wall).x - house.object.collider().bounds().left, 0);
        return house;
    }

    battle::humanscript& soldier(float x, int hp = 50) {
        battle::humanscript& unit = ProvingGround::soldier(x, hp);
        people.add(unit.object);
        return unit;
    }
    void soldiers(int count) {
        for (int i = 0; i < count; ++i) soldier(2.5f + 0.1f * i, 5000);
    }
    int dead() const {
        return std::ranges::count_if(people, [](Obj one) { return !one || one->get<battle::humanscript>().dead; });
    }
    void kill(int count) {
        for (int i = 0; i < count; ++i) soldier(3).megothit(999, "");
    }

    // At the height of the first obelisk, if he has one.
    void shootAtHim(int damage) {
        const float y = him().obelisklist.empty() ? ahead(0, 0.6f).y : obelisk().object.y();
        auto& bullet = spawn(Template::named("mcbullet1"), {ahead(3).x, y}).get<battle::bulletscript>();
        bullet.damage = damage;
        bullet.spdx = -0.2f;
        step(16);
    }

    void fire() { clickAt(ahead(3, 0.8f)); }
    void cast(int slot) {
        faith() = 150;
        play("key Alpha" + numText(slot + 1));
    }

    // What a house with its wall there loses to the deed.
    int dealt(float wall, const std::function<void()>& deed, float seconds = 0.45f) {
        battle::buildingscript& target = house(wall);
        deed();
        run(seconds);
        return sturdy - target.hp;
    }

private:
    List<Obj> people;
};

TEST(EzerAttacks, AClickFiresThreeBeamsEightDegreesApartWhoseBonusCompounds) {
    Temple game{alone + mutation(9, -1)};
    battle->stats.vorlattackbonusdamage = 0.5f;
    battle->coins.coindapete = battle::Coins::doubleDamage;
    game.faith() = 9;
    const Vec3 from = rig().mcezeratkpointmader->position();
    game.clickAt(from + Vec3{2, 2});
    game.fire();
    EXPECT_EQ(game.faith(), 4);
    const List<Obj> beams = game.copies("fxezeratk");
    ASSERT_EQ(beams.size(), 3);
    std::map<int, int> damageByAngle;
    for (const Obj& beam : beams) {
        const auto& attack = beam->get<battle::hitcolliderscript>();
        damageByAngle[std::round(std::atan2(attack.spdy, attack.spdx) * 180 / M_PI)] = attack.damage;
    }
    EXPECT_EQ(damageByAngle, (std::map<int, int>{{53, 21}, {45, 32}, {37, 48}}));
    game.run(0.6f);
    EXPECT_EQ(rig().mcstar->state() + rig().mcface1->state() + rig().mcface2->state(), 0);
}

TEST(EzerAttacks, TheFacesTakeTurnsAndColourTheBeams) {
    Temple game;
    for (const bool dark : {true, false, true}) {
        const long since = World::frame();
        ASSERT_TRUE(game.until([&] { return rig().mcface2->sprite().visible == dark; }, 3.05f));
        if (!dark) {
            EXPECT_GT(World::frame() - since, framesOf(1.9f));
        }
        EXPECT_EQ(rig().mcfacefx2->active(), dark);
        EXPECT_NE(rig().mcfacefx1->active(), dark);
        game.fire();
        EXPECT_EQ(game.copies("fxezeratk").back()->state(), dark ? 0 : 1);
    }
}

TEST(EzerObelisks, OneStopsRifleShotsUntilItsPowerIsGoneAndShootsOn) {
    Temple game{noRecharge};
    const float health = game.health();
    for (int shot = 0; shot < 4; ++shot) game.shootAtHim(30);
    EXPECT_EQ(game.health(), health);
    EXPECT_EQ(game.obelisk().object.part("mc6")->scale().x, 0);
    game.shootAtHim(30);
    EXPECT_EQ(game.health(), health - 30);

    game.house(3);
    std::set<uint64_t> shots;
    for (int left = framesOf(5); left > 0; --left) {
        game.step();
        for (const Obj& shot : game.copies("fxobelisklazer")) shots.insert(shot->birth());
    }
    EXPECT_EQ(shots.size(), 10);
}

TEST(EzerObelisks, ThreeRightClicksOrDoubleTapsSendThreeDifferentOnes) {
    for (const bool finger : {false, true}) {
        Temple game{threeObelisks};
        state::splashscript::edition.mobiletest = finger;
        const Vec3 posts[]{game.ahead(2, 2), game.ahead(4, 1), game.ahead(3, 3)};
        for (const Vec3& post : posts) {
            game.clickAt(post, !finger);
            if (finger) game.clickAt(post);
            game.run(0.5f);
        }
        for (int i = 0; i < 3; ++i) EXPECT_LT((game.obelisk(i).object.position() - posts[i]).xy().length(), 0.25f) << i;
    }
}

TEST(EzerObelisks, TwoQuickTapsOnDifferentSpotsSendItToTheSecond) {
    Temple game;
    state::splashscript::edition.mobiletest = true;
    for (const float far : {2.f, 5.f}) game.clickAt(game.ahead(far, 2));
    game.run(0.5f);
    EXPECT_NEAR(game.obelisk().object.x(), game.ahead(5).x, 0.2f);
}

TEST(EzerObelisks, AChildLeavesAfterTenSecondsAndTheNextOrderFindsTheOneThatStays) {
    Temple game{skill(Ezer::childSlot, 0)};
    game.cast(Ezer::childSlot);
    game.clickAt(game.ahead(2, 1), true);
    game.run(9.8f);
    EXPECT_EQ(game.copies("mcezerobelisk").size(), 2);
    game.run(0.3f);
    EXPECT_EQ(game.copies("mcezerobelisk").size(), 1);
    game.clickAt(game.ahead(4, 2), true);
    game.run(0.5f);
    EXPECT_NEAR(game.obelisk().object.x(), game.ahead(4).x, 0.2f);
}

TEST(EzerObelisks, InAnArenaOneStaysBehindUntilItDropsOutOfSight) {
    Temple game;
    Object& obelisk = game.obelisk().object;
    const float x = obelisk.x();
    battle->walking.onfreemovement = true;
    game.step();
    battle->mcvorl->moveBy(1, 0);
    game.step();
    EXPECT_EQ(obelisk.x(), x);
    obelisk.setX(battle::View::left() - 0.1f);
    game.step();
    EXPECT_NEAR(obelisk.x(), x + 1, 0.1f);
}

TEST(EzerSkills, VanguardHealsThroughEachObeliskForTenSeconds) {
    Temple game{threeObelisks + skill(Ezer::vanguardSlot, 0) + "set vorllevel[8] 30\n"};
    game.house(4);
    game.health() = 100;
    game.cast(Ezer::vanguardSlot);
    game.run(0.9f);
    EXPECT_EQ(game.health(), 100 + 150);
    EXPECT_EQ(game.obelisk().object.state(), 2);
    EXPECT_TRUE(game.obelisk().object.part("mc3")->active());
    game.run(10);
    EXPECT_EQ(game.health(), 100 + 10 * 150);
    EXPECT_EQ(game.obelisk().object.state(), 0);
    EXPECT_FALSE(game.obelisk().object.part("mc3")->active());
}

TEST(EzerSkills, TheLightPulsesAgainAndAgainAndThenRests) {
    Temple game{harmlessObelisks + skill(Ezer::lightSlot, 0)};
    battle::buildingscript& house = game.house(2.2f);
    game.cast(Ezer::lightSlot);
    game.run(11);
    const int dealt = game.sturdy - house.hp;
    EXPECT_GE(dealt, 9 * 30);
    EXPECT_EQ(dealt % 30, 0);
    game.run(2);
    EXPECT_EQ(game.sturdy - house.hp, dealt);
}

TEST(EzerSkills, TheGateStrikesThirtyTimesAndClosesOnTheOtherFace) {
    Temple game{alone + skill(Ezer::gateSlot, 0)};
    battle::buildingscript& house = game.house(3);
    game.cast(Ezer::gateSlot);
    game.step();
    EXPECT_EQ(facesShown(), 0);
    EXPECT_TRUE(rig().mcfaceskill->active());
    game.run(15.2f);
    EXPECT_EQ(game.sturdy - house.hp, 30 * 150);
    EXPECT_FALSE(rig().mcfaceskill->active());
    EXPECT_TRUE(rig().mcface2->sprite().visible);
    game.run(2);
    EXPECT_TRUE(game.copies("fxgateofnu").empty());
    EXPECT_EQ(rig().mcfaceskill->scale().x, 1);
    ASSERT_TRUE(game.until([] { return rig().mcface2->sprite().visible; }, 7));
    battle::room<Ezer>().goskillgateofnu();
    EXPECT_EQ(rig().mcfaceskill->scale().x, -1) << "it opens with the dark face in front";
}

TEST(EzerSkills, ACutSceneOrDeathEndsThemAndNobodyIsTakenAfterwards) {
    for (const bool dies : {false, true}) {
        Temple game{"maxout 8\n"};
        for (const int slot : {Ezer::judgementSlot, Ezer::vanguardSlot, Ezer::gateSlot}) game.cast(slot);
        if (dies) {
            battle->health.kurangihpvorl(-99999);
            game.soldiers(3);
        } else {
            game.cast(Ezer::lightSlot);
            game.step(5);
            battle->cinematicmode = true;
            battle->holds.vorlbalikindefault();
        }
        game.run(1.5f);
        EXPECT_EQ(game.dead(), 0);
        EXPECT_TRUE(game.copies("fxgateofnu").empty());
        EXPECT_EQ(game.obelisk().object.state(), 0) << "it stands upright again";
        EXPECT_FALSE(game.obelisk().object.part("mc3")->active());
        EXPECT_FALSE(game.obelisk().object.part("mc5")->collider().trigger());
        EXPECT_FALSE(battle->health.vorlraininvulnerable);
    }
}

TEST(EzerMutations, TheTwentiethKillFiresTenWavesOf60) {
    Temple game{alone + mutation(7, 0)};
    battle::buildingscript& house = game.house(4);
    game.kill(19);
    EXPECT_TRUE(game.copies("fxezerwave").empty());
    EXPECT_FLOAT_EQ(theVorl().mclazerbar->scale().x, 0.95f);
    game.kill(1);
    EXPECT_EQ(theVorl().mclazerbar->scale().x, 0);
    const List<Obj> waves = game.copies("fxezerwave");
    ASSERT_EQ(waves.size(), 10);
    EXPECT_NEAR(waves[0]->get<battle::hitcolliderscript>().spdy, -0.08f, 0.001f);
    game.run(2);
    EXPECT_GE(game.sturdy - house.hp, 60);
    EXPECT_EQ((game.sturdy - static_cast<int>(house.hp)) % 60, 0);
    EXPECT_TRUE(game.copies("fxezerwave").empty());
}

float mostFaith(Temple&) { return battle->skills.vorlragetemp; }
float obelisks(Temple& game) { return game.copies("mcezerobelisk").size(); }
float power(Temple& game) { return game.obelisk().obeliskpower; }
float wrathGauge(Temple&) { return theVorl().mclazerbarmader->active(); }

float beams(Temple& game) {
    return game.dealt(2, [&] { game.fire(); });
}
float obeliskShot(Temple& game) {
    battle::buildingscript& house = game.house(3);
    game.until([&] { return house.hp < game.sturdy; }, 3);
    return game.sturdy - house.hp;
}
float powerASecond(Temple& game) {
    game.obelisk().obeliskpower = 0;
    game.run(1);
    return power(game);
}
float faithASecond(Temple& game) {
    game.faith() = 0;
    game.run(1);
    return game.faith();
}
float healthASecond(Temple& game) {
    game.health() = 100;
    game.run(1);
    return game.health() - 100;
}
float faithOfAKill(Temple& game) {
    battle::humanscript& victim = game.soldier(3);
    game.faith() = 0;
    victim.megothit(999, "");
    return game.faith();
}
float healedByAKill(Temple& game) {
    game.health() = 100;
    game.kill(1);
    return game.health() - 100;
}
float burstOfAKill(Temple& game) {
    return game.dealt(3.2f, [&] { game.kill(1); });
}
float takenOfFive(Temple& game) {
    game.soldiers(5);
    game.run(5.1f);
    return game.dead();
}
float healedByTheTaken(Temple& game) {
    game.health() = 100;
    takenOfFive(game);
    return game.health() - 100;
}
float killsToAWrath(Temple& game) {
    while (game.copies("fxezerwave").empty() && game.dead() < 99) game.kill(1);
    return game.dead();
}
float waveOfTheWrath(Temple& game) {
    killsToAWrath(game);
    return game.copies("fxezerwave")[0]->get<battle::hitcolliderscript>().damage;
}
float woundOf100(Temple& game) {
    const float before = game.health();
    game.shootAtHim(100);
    return before - game.health();
}
float dodges(Temple& game) {
    const float before = game.health();
    for (int shot = 0; shot < 25; ++shot) game.shootAtHim(1);
    return before - game.health() < 25;
}
float healthAfterADeadlyShot(Temple& game) {
    game.shootAtHim(5000);
    return std::max(0.f, game.health());
}
float judgedOf16(Temple& game) {
    game.soldiers(16);
    game.cast(Ezer::judgementSlot);
    game.run(5.2f);
    return game.dead();
}
float faithOfTheVanguard(Temple& game) {
    game.cast(Ezer::vanguardSlot);
    game.run(0.5f);
    game.faith() = 0;
    game.run(1);
    return game.faith() - 5;
}
float children(Temple& game) {
    game.cast(Ezer::childSlot);
    return obelisks(game) - 1;
}
float powerAfterAChild(Temple& game) {
    game.shootAtHim(100);
    game.cast(Ezer::childSlot);
    return power(game);
}
float woundInTheLight(Temple& game) {
    game.cast(Ezer::lightSlot);
    return woundOf100(game);
}
float woundAfterTheLight(Temple& game) {
    game.cast(Ezer::lightSlot);
    game.run(10.1f);
    return woundOf100(game);
}
battle::buildingscript& houseUnder(Temple& game, int slot) {
    battle::buildingscript& house = game.house(2.2f);
    game.cast(slot);
    game.run(0.4f);
    return house;
}
float lightBurns(Temple& game) { return houseUnder(game, Ezer::lightSlot).burnedduration > 0; }
float lightStuns(Temple& game) { return houseUnder(game, Ezer::lightSlot).stuntime > 0; }
float gateStuns(Temple& game) { return houseUnder(game, Ezer::gateSlot).stuntime > 0; }

TEST(EzerPurchases, EachShowsInBattle) {
    const struct {
        std::string prepare;
        float (*measure)(Temple&);
        float expected;
    } cases[]{{alone, beams, 3 * 14},
              {alone + mutation(0, 4), beams, 3 * 22},
              {alone + decoration(0), beams, 3 * 18},
              {alone + decoration(10), beams, 3 * 19},
              {"", healedByAKill, 0},
              {mutation(1, 4), healedByAKill, 100},
              {skin(9), healedByAKill, 2},
              {"", obelisks, 1},
              {mutation(2, 4), obelisks, 3},
              {"", power, 100},
              {mutation(2, 4), power, 500},
              {skin(5), power, 300},
              {decoration(1), power, 120},
              {decoration(14), power, 105},
              {"", obeliskShot, 17},
              {mutation(3, 4), obeliskShot, 30},
              {skin(1), obeliskShot, 27},
              {decoration(6), obeliskShot, 19},
              {"", powerASecond, 10},
              {mutation(4, 4), powerASecond, 50},
              {skin(8), powerASecond, 30},
              {alone, takenOfFive, 0},
              {alone + mutation(5, 4), takenOfFive, 3},
              {alone + mutation(5, 0), healedByTheTaken, 36},
              {alone, burstOfAKill, 0},
              {alone + mutation(6, 4), burstOfAKill, 60},
              {"", wrathGauge, false},
              {mutation(7, 0), wrathGauge, true},
              {alone + mutation(7, 4), killsToAWrath, 12},
              {alone + mutation(7, 4), waveOfTheWrath, 100},
              {"", mostFaith, 160},
              {mutation(8, 4), mostFaith, 410},
              {decoration(3), mostFaith, 260},
              {decoration(7), mostFaith, 180},
              {"", faithASecond, 5},
              {mutation(9, 4), faithASecond, 25},
              {"", faithOfAKill, 5},
              {mutation(9, 4), faithOfAKill, 13},
              {alone, woundOf100, 100},
              {alone + mutation(10, 4), woundOf100, 80},
              {alone + decoration(8), woundOf100, 97},
              {alone + decoration(13), woundOf100, 97},
              {"", fullHealth, 880},
              {decoration(2), fullHealth, 905},
              {decoration(12), fullHealth, 930},
              {decoration(5), fullHealth, 968},
              {"", healthASecond, 0},
              {decoration(4), healthASecond, 40},
              {skin(7), healthASecond, 100},
              {decoration(9), pointsFor1000, 1100},
              {decoration(11), experience, 10},
              {alone, dodges, false},
              {alone + skin(6), dodges, true},
              {alone, healthAfterADeadlyShot, 0},
              {alone + skin(10), healthAfterADeadlyShot, 1 + 528},
              {alone + skill(0, 0), judgedOf16, 6},
              {alone + skill(0, 0) + skin(4), judgedOf16, 11},
              {alone + skill(0, 8), judgedOf16, 14},
              {alone + skill(0, 9), judgedOf16, 16},
              {skill(1, 8), faithOfTheVanguard, 0},
              {skill(1, 9), faithOfTheVanguard, 10},
              {skill(2, 0), children, 1},
              {skill(2, 9), children, 4},
              {noRecharge + skill(2, 8), powerAfterAChild, 0},
              {noRecharge + skill(2, 9), powerAfterAChild, 100},
              {alone + skill(3, 8), woundInTheLight, 100},
              {alone + skill(3, 9), woundInTheLight, 0},
              {alone + skill(3, 9), woundAfterTheLight, 100},
              {skill(3, 0), lightBurns, false},
              {skill(3, 0) + skin(2), lightBurns, true},
              {skill(3, 0), lightStuns, false},
              {skill(3, 0) + skin(3), lightStuns, true},
              {skill(4, 8), gateStuns, false},
              {skill(4, 9), gateStuns, true}};
    for (const auto& [prepare, measure, expected] : cases) {
        Temple game{prepare};
        EXPECT_NEAR(measure(game), expected, 0.01f) << prepare << expected;
    }
}

TEST(EzerQuests, EachAdvancesThroughPlay) {
    const auto beamAMan = [](Temple& game) { game.clickAt(game.soldier(3, 1).object.position() + Vec3{0, 0.3f}); };
    const auto gateAHouse = [](Temple& game) { game.house(3, 1), game.cast(Ezer::gateSlot); };
    const struct {
        int quest, counted;
        std::string prepare;
        std::function<void(Temple&)> deed;
    } cases[]{{98, 1, "", [](Temple& game) { game.cast(Ezer::judgementSlot); }},
              {99, 1, "", [](Temple& game) { game.cast(Ezer::vanguardSlot); }},
              {100, 1, "", [](Temple& game) { game.cast(Ezer::childSlot); }},
              {101, 1, "", [](Temple& game) { game.cast(Ezer::lightSlot); }},
              {102, 1, "", [](Temple& game) { game.cast(Ezer::gateSlot); }},
              {103, 1, alone, beamAMan},
              {104, 7, "", [](Temple& game) { game.shootAtHim(7); }},
              {105, 1, alone, beamAMan},
              {106, 2, "", [](Temple& game) { game.house(3); }},
              {107, 1, alone, gateAHouse},
              {108, 0, alone, gateAHouse}};
    for (const auto& [quest, counted, prepare, deed] : cases) {
        Temple game{prepare + skill(0, 0) + skill(1, 0) + skill(2, 0) + skill(3, 0) + skill(4, 0)};
        auto& slots = state::splashscript::progress.vorlquestnumba[battle::Vorl::ezer];
        slots[0] = {quest, 9, 100, 9};
        deed(game);
        game.run(1);
        EXPECT_EQ(9 - slots[0][state::QuestSlot::remaining], counted) << quest;
    }
}

}  // namespace
}  // namespace tests::ezer
