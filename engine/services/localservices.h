#pragma once

#include <set>

#include "engine/services/gameservices.h"

namespace engine {

// Game services without a network: one player, whose saved games, achievements and best
// scores are files in "services/" of the data folder. A call takes effect when it is answered.
class LocalServices : public GameServices {
public:
    enum class Call { signIn, achievement, score, open, read, commit };

    // How the services behave, for tests. It outlasts a new run.
    struct Conduct {
        std::set<Call> failing;
        int answerFrames = 1;
    };
    static Conduct conduct;

    void signIn(Done answer) override;

    void reportAchievement(const std::string& id, double percent, Done answer) override;
    void loadAchievements(TextsAnswer ids) override;
    void showAchievements() override;

    void reportScore(const std::string& board, long long score, Done answer) override;
    void loadScores(const std::string& board, PageStart start, int rows, PageAnswer answer) override;
    void loadMoreScores(const PageToken& token, int rows, PageAnswer answer) override;
    void loadNames(const std::vector<std::string>& userIds, TextsAnswer names) override;
    void showLeaderboards() override;

    void openSavedGame(const std::string& name, SavedGameAnswer answer) override;
    void readSavedGame(const SavedGame& game, BytesAnswer answer) override;
    void commitSavedGame(const SavedGame& game, std::string description, std::string bytes,
                         SavedGameAnswer answer) override;

private:
    static void later(std::function<void()> answer) { answerLater(conduct.answerFrames, std::move(answer)); }
    bool grants(Call call) const { return signedIn && !conduct.failing.contains(call); }
    ScorePage page(const std::string& board, int firstRow, int endRow) const;

    bool signedIn = false;
};

}  // namespace engine
