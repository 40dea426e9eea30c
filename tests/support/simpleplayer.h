#pragma once

#include "tests/support/player.h"

namespace tests {

// Plays a battle with the mouse and the skill keys, a few deeds a second: it presses whatever next
// or okay button is shown, uses a skill when it can pay, and attacks the nearest thing.
class SimplePlayer {
public:
    explicit SimplePlayer(Player& player) : player(player) {}

    bool skipsStories = false, solvesPuzzles = true;

    void act();  // one deed and the moment after it
    bool playUntil(const std::function<bool()>& done, float seconds);
    bool playUntil(const std::string& condition, float seconds);

private:
    bool pressAButton();
    bool turnAWheel();
    bool useASkill();
    void attack();
    Player& player;
};

}  // namespace tests
