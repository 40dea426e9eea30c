#pragma once

#include "tests/support/player.h"

namespace tests {

// Plays with the mouse and the skill keys, a few deeds a second. It presses whatever next or okay button
// is shown, uses a skill when it can pay, and attacks the nearest thing. In the den it buys what it can
// afford and goes to the first city again.
class SimplePlayer {
public:
    explicit SimplePlayer(Player& player) : player(player) {}

    bool skipsStories = false, solvesPuzzles = true;

    void act();  // one deed and the moment after it
    bool playUntil(const std::function<bool()>& done, float seconds);
    bool playUntil(const std::string& condition, float seconds);

    void shop();
    void goToTheFirstCity();

private:
    bool press(const std::string& button, float secondsAfter = 0.3f);
    void buyAll(const std::string& kind, int count, const std::string& buy, const std::string& close);
    bool pressAButton();
    bool turnAWheel();
    bool useASkill();
    void attack();
    Player& player;
};

}  // namespace tests
