#pragma once

#include "engine/engine.h"

namespace ui {

// A level and the experience inside it. The credit and the bar that replays it both step through here.
struct Experience {
    static constexpr float pointsPerStep = 1000;

    float level = 1, gathered = 0;

    float needed() const;
    bool capped() const;
    void step();  // gathers one step's worth, with the battle's bonus
    void levelUp() { *this = {level + 1, 0}; }
};

// Turns the outcome of the last battle into progress of the vorl that fought, and saves.
// It shows nothing, and so leaves the secrets to whoever can announce them.
struct Rewards {
    static constexpr float mutationPointsPerStep = 100;
    static constexpr float questShare = 0.25f;  // of the battle's mutation points, or of a level
    static constexpr float mostPoints = 99999;  // mutation points that a vorl can keep
    enum Prize { mutationPoints, experience };

    int meat = 0;
    float points = 0;      // those that count, after the cap of an endless run
    bool eggLost = false;  // the vorl's inventory had no room for its armament

    static Rewards credit(const std::function<void(int secret)>& reachSecret);

    static bool done(const List<int>& questSlot);
    static int donePrizes(Prize kind);  // among the quests of the vorl being played
    static bool experiencePays();       // not once that vorl has reached the last level
    static void capLevel();             // of that vorl
};

}  // namespace ui
