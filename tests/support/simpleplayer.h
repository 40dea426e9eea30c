#pragma once

#include "tests/support/player.h"

#include <optional>

namespace tests {

// Plays with the mouse and the skill keys, a few deeds a second. It presses whatever next or okay button
// is shown, uses the dearest skill it can pay, and attacks the nearest thing. In the den it buys what it can
// afford and goes to the furthest open city, from its checkpoint.
class SimplePlayer {
public:
    explicit SimplePlayer(Player& player) : player(player) {}

    Player& player;
    bool skipsStories = false, solvesPuzzles = true;

    void act();  // one deed and the moment after it
    bool playUntil(const std::function<bool()>& done, float seconds);
    bool playUntil(const std::string& condition, float seconds);

    void choose(int vorl);  // from any screen to that vorl's den, or to its tutorial
    void careForTheBaby();
    void shop();
    void decorate();
    void goToTheFurthestCity();

    // The deeds that knacks are made of.
    static std::optional<Vec3> nearestTarget();
    static std::optional<Vec3> worstTarget();  // for those who strike from afar: what is armed comes first
    bool press(const std::string& button, float secondsAfter = 0.3f);
    bool useSkill(int slot);  // false unless it was paid for
    bool useASkill();
    void drive(int direction);          // the pallet or the freely walking vorl: 1 forward, -1 back, 0 stops
    void driveTo(float x);              // to where that is on the screen now
    bool stepOffMarks(float furthest);  // to the nearest place that no mark threatens; false when it stays
    void aimAt(Vec3 target, bool secondButton);

private:
    void buyAll(const std::string& kind, int count, const std::string& buy, const std::string& close);
    void equip();
    void leaveForTheSelection();
    bool pressAButton();
    void fight();
    void attack();
};

// What the simple player knows of one puzzle, boss or vorl; each stands in a file of support/knacks.
// A deed says whether it has used the turn. Those for every vorl come before the played vorl's own.
struct Knack {
    using Deed = bool (*)(SimplePlayer&);
    explicit Knack(Deed deed);
    Knack(int vorl, Deed deed);
};

}  // namespace tests
