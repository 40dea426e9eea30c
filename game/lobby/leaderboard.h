#pragma once

#include "engine/engine.h"
#include "engine/services/gameservices.h"

namespace lobby {

// A page of the chosen city's best scores. Only the answers to the newest request are shown.
class Leaderboard : public Room {
public:
    enum class Page { aroundPlayer, first, next, previous };

    static bool exists();  // while somebody is signed in
    void goleaderboardindex(Page highscorecommand);

private:
    template <class Answer>
    std::function<void(const Answer&)> ifStillWanted(void (Leaderboard::*take)(const Answer&));
    void prosesthisdata(const GameServices::ScorePage& answer);
    void loadrankdisplay(const std::vector<GameServices::User>& users);

    NEEDED_PART(mcboard);
    NEEDED_PART(txtnoscores);
    PARTS(mcranklist);
    GameServices::ScorePage page;
    int requests = 0;
};

}  // namespace lobby
