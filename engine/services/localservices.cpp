#include "engine/services/localservices.h"

#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <tuple>

#include "engine/application/log.h"

namespace engine {
namespace {

constexpr const char *achievementsFile = "achievements.txt", *scoresFile = "scores.txt";

std::string playerName() {
    if (!LocalServices::player.empty()) return LocalServices::player;
    const passwd* login = ::getpwuid(::getuid());
    return login ? login->pw_name : "Player";
}

// One line, and no colour tags.
std::string forLabel(std::string name) {
    for (char& letter : name) {
        if (letter == '<') letter = '(';
        else if (letter == '>') letter = ')';
        else if (static_cast<unsigned char>(letter) < ' ') letter = ' ';
    }
    return name;
}

GameServices::ScorePage pageOf(const std::string& board, const std::vector<GameServices::Score>& all, int firstRow,
                               int endRow) {
    const int count = static_cast<int>(all.size());
    firstRow = std::clamp(firstRow, 0, count);
    endRow = std::clamp(endRow, firstRow, count);
    return {true, {all.begin() + firstRow, all.begin() + endRow}, {board, firstRow, false}, {board, endRow, true}};
}

}  // namespace

LocalServices::Conduct LocalServices::conduct;

std::string LocalServices::userId() const { return account ? account->id : ""; }

void LocalServices::signIn(Done answer) {
    later(
        [this]() -> std::optional<Account> {
            const std::string name = playerName(), id = Account::idOf(name);
            if (id.empty()) warn("A player's name has 1 to 64 bytes");
            if (id.empty() || conduct.failing.contains(Call::signIn)) return std::nullopt;
            if (offersSavedGames()) return Account(sharedFolder / id, name);
            Files::createFolder("services");
            return Account(Files::folder() / "services", name);
        },
        [this, answer](const std::optional<Account>& found) {
            account = found;
            if (answer) answer(account.has_value());
        });
}

void LocalServices::reportAchievement(const std::string& id, double percent, Done answer) {
    later(
        [=, this] {
            return grants(Call::achievement) &&
                   account->raiseBest(achievementsFile, id, static_cast<long long>(percent));
        },
        answer);
}

void LocalServices::loadAchievements(TextsAnswer ids) {
    later(
        [this] {
            std::vector<std::string> found;
            if (grants(Call::achievement))
                for (const auto& achievement : account->bests(achievementsFile)) found.push_back(achievement.first);
            return found;
        },
        ids);
}

void LocalServices::reportScore(const std::string& board, long long score, Done answer) {
    later([=, this] { return grants(Call::score) && account->raiseBest(scoresFile, board, score); }, answer);
}

std::vector<Account> LocalServices::accounts() const {
    return offersSavedGames() ? Account::allIn(sharedFolder) : std::vector{*account};
}

std::vector<GameServices::Score> LocalServices::ranking(const std::string& board) const {
    struct Entry {
        long long score;
        std::string name, id;
    };
    std::vector<Entry> entries;
    for (const Account& each : accounts())
        if (const Account::Bests bests = each.bests(scoresFile); bests.contains(board))
            entries.push_back({bests.at(board), each.name, each.id});
    std::ranges::sort(
        entries, [](const Entry& a, const Entry& b) { return std::tie(b.score, a.name) < std::tie(a.score, b.name); });
    std::vector<Score> scores;
    for (const Entry& entry : entries)
        scores.push_back({static_cast<int>(scores.size()) + 1, std::to_string(entry.score), entry.id});
    return scores;
}

void LocalServices::loadScores(const std::string& board, PageStart start, int rows, PageAnswer answer) {
    later(
        [=, this]() -> ScorePage {
            if (!grants(Call::score)) return {};
            const std::vector<Score> all = ranking(board);
            const auto own = std::ranges::find(all, account->id, &Score::userId);
            const bool around = start == PageStart::aroundPlayer && own != all.end();
            const int lastStart = static_cast<int>(all.size()) - rows;
            const int first = around ? std::max(0, std::min(own->rank - 1 - rows / 2, lastStart)) : 0;
            return pageOf(board, all, first, first + rows);
        },
        answer);
}

void LocalServices::loadMoreScores(const PageToken& token, int rows, PageAnswer answer) {
    later(
        [=, this]() -> ScorePage {
            if (!grants(Call::score)) return {};
            const int first = token.forward ? token.row : token.row - rows;
            return pageOf(token.board, ranking(token.board), first, first + rows);
        },
        answer);
}

void LocalServices::loadNames(const std::vector<std::string>& userIds, UsersAnswer known) {
    later(
        [=, this] {
            std::vector<User> users;
            if (grants(Call::score))
                for (const Account& each : accounts())
                    if (std::ranges::count(userIds, each.id)) users.push_back({each.id, forLabel(each.name)});
            return users;
        },
        known);
}

void LocalServices::loadSavedGame(SavedGameAnswer answer) {
    later(
        [this]() -> std::pair<Status, SavedGame> {
            if (!grants(Call::load)) return {Status::failure, {}};
            const bool reached = account->reachable();
            if (!reached) warn(sharedFolder.string() + " is no folder in which this account can be kept");
            return {reached ? Status::success : Status::failure, account->saves().longest()};
        },
        [answer](const auto& found) { answer(found.first, found.second); });
}

void LocalServices::storeSavedGame(const SavedGame& live, Done answer) {
    later([=, this] { return grants(Call::store) && account->reachable() && account->saves().store(live); }, answer);
}

}  // namespace engine
