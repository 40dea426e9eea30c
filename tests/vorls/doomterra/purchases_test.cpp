// The mutations, decorations and skins of Doomterra that its attacks' and skills' own tests do not show.
#include "tests/vorls/doomterra/glade.h"

#include <gtest/gtest.h>

namespace tests::doomterra {
namespace {

float fullMana(Glade& game) { return game.mana(); }
float stomp(Glade& game) { return game.dealtByStomp(); }

float aimedArrow(Glade& game) {
    return game.dealt(4, [&](Object& house) { game.aimAt(house); });
}

float inASecond(Glade& game, float& gauge) {
    gauge = 100;
    game.run(1);
    return gauge - 100;
}
float manaASecond(Glade& game) { return inASecond(game, game.mana()); }
float healthASecond(Glade& game) { return inASecond(game, game.health()); }

float woundOf100(Glade& game) {
    const float before = game.health();
    game.shootAtTheVorl(100);
    game.run(0.5f);
    return before - game.health();
}

float healedByASoul(Glade& game) {
    game.soldier(2.5f, 1);
    game.health() = 1400;
    game.stomp();
    game.run(3);
    return game.health() - 1400;
}

TEST(DoomterraPurchases, EachShowsInBattle) {
    const struct {
        std::string prepare;
        float (*measure)(Glade&);
        float expected;
    } cases[]{{mutation(1, 4), aimedArrow, 70},      {mutation(4, 0), manaASecond, 8},
              {mutation(4, 4), manaASecond, 28},     {"", healedByASoul, 0},
              {mutation(5, 0), healedByASoul, 10},   {mutation(5, 4), healedByASoul, 40},
              {mutation(7, 4), stomp, 275},          {decoration(0), stomp, 150},
              {decoration(1), fullHealth, 1920},     {decoration(4), fullHealth, 1920},
              {decoration(5), woundOf100, 90},       {decoration(6), healthASecond, 5},
              {decoration(8), woundOf100, 99},       {decoration(9), fullHealth, 1540},
              {decoration(10), manaASecond, 8},      {decoration(11), stomp, 130},
              {decoration(12), pointsFor1000, 1050}, {decoration(13), fullMana, 320},
              {decoration(14), experience, 5},       {skin(1), stomp, 250},
              {skin(4), healthASecond, 100},         {skin(5), woundOf100, 70}};
    for (const auto& [prepare, measure, expected] : cases) {
        Glade game{prepare};
        EXPECT_EQ(measure(game), expected) << prepare;
    }
}

TEST(DoomterraPurchases, IronbarkStopsItsShareOfTheShots) {
    for (const auto& [level, percent] : {std::pair{0, 16}, {4, 36}}) {
        Glade game{mutation(6, level)};
        for (int shot = 0; shot < 400; ++shot, game.step()) game.shootAtTheVorl(1, 1.5f);
        game.run(0.3f);
        EXPECT_NEAR((400 - (1520 - game.health())) / 4, percent, 6);
    }
}

}  // namespace
}  // namespace tests::doomterra
