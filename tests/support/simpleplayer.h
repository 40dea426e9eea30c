#pragma once

#include "tests/support/player.h"

#include <optional>

namespace tests {

// Plays with the mouse and the skill keys, a few deeds a second. It presses whatever next or okay button
// is shown, uses the dearest skill it can pay, and attacks the nearest thing. In the den it buys what it can
// afford and goes to the furthest open city: from its checkpoint once it has met the boss, for until then it
// grows on the way.
class SimplePlayer {
public:
    explicit SimplePlayer(Player& player) : player(player) {}

    Player& player;
    bool skipsStories = false, solvesPuzzles = true;
    // A boss's knack may set these for the turn, and leave the blow itself to the vorl's own knack.
    bool savesSkills = false;
    static inline std::optional<Vec3> chosenTarget;

    void act();  // one deed and the moment after it
    bool playUntil(const std::function<bool()>& done, float seconds);
    bool playUntil(const std::string& condition, float seconds);

    void choose(int vorl);  // from any screen to that vorl's den, or to its tutorial
    void careForTheBaby();
    void shop();
    void decorate(bool onlyGoodBuys = false);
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
    int cityOfTheLastBoss = -1;
    template <class Levels>
    void buyLevels(const std::string& kind, const Levels& levels, const std::string& buy, const std::string& close,
                   const List<int>& favourites = {});
    static bool ownsItsSkin();
    static bool savesForItsSkin();
    static bool isAGoodBuy(const Object& cell);
    void dress();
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

// What it buys first for a vorl: the skin that keeps it alive longest, and the mutations that it lives by.
struct Wishes {
    Wishes(int vorl, int skin, List<int> mutations);
};

}  // namespace tests
