#include "engine/services/localservices.h"

#include <algorithm>
#include <map>
#include <optional>
#include <sstream>

#include "engine/application/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

const std::string folder = "services/";
const std::string achievementsFile = folder + "achievements.txt";
const std::string scoresFile = folder + "scores.txt";
const std::string playerId = "local";
const std::string playerName = "Player";

GameServices::Status statusOf(bool success) {
    return success ? GameServices::Status::success : GameServices::Status::failure;
}

bool store(const std::string& path, std::string_view bytes) {
    return Files::createFolder(folder) && Files::write(path, bytes);
}

// What is stored, empty for a missing file. An unreadable one gives nothing and fails the call that needs it.
std::optional<std::string> fetch(const std::string& path) try {
    return Files::read(path).value_or("");
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return std::nullopt;
}

// Achievements and scores alike: a name and the best value reported for it, a line each.
using Bests = std::map<std::string, long long>;

Bests parseBests(const std::string& text) {
    Bests bests;
    std::istringstream lines(text);
    std::string name;
    for (long long value = 0; lines >> name >> value;) bests[name] = value;
    return bests;
}

Bests readBests(const std::string& path) { return parseBests(fetch(path).value_or("")); }

bool raiseBest(const std::string& path, const std::string& name, long long value) {
    if (name.empty() || name.find_first_of(" \t\r\n") != name.npos) return false;
    const std::optional<std::string> stored = fetch(path);
    if (!stored) return false;
    Bests bests = parseBests(*stored);
    long long& best = bests.try_emplace(name, value).first->second;
    best = std::max(best, value);
    std::string text;
    for (const auto& [key, kept] : bests) text += key + " " + std::to_string(kept) + "\n";
    return store(path, text);
}

void logBests(const std::string& title, const std::string& path) {
    std::string text = title + ":";
    for (const auto& [name, value] : readBests(path)) text += " " + name + "=" + std::to_string(value);
    trace(text);
}

// One file holds the description, a zero byte and the bytes, so that the two never disagree.
struct Slot {
    std::string description, bytes;
};

std::string slotFile(const std::string& name) { return folder + name + ".slot"; }

std::optional<Slot> readSlot(const std::string& name) {
    const std::optional<std::string> stored = fetch(slotFile(name));
    if (!stored) return std::nullopt;
    if (stored->empty() && !Files::exists(slotFile(name))) return Slot{};
    const std::size_t zero = stored->find('\0');
    if (zero == stored->npos) return std::nullopt;
    return Slot{stored->substr(0, zero), stored->substr(zero + 1)};
}

}  // namespace

LocalServices::Conduct LocalServices::conduct;

void LocalServices::signIn(Done answer) {
    later([this, answer] {
        signedIn = !conduct.failing.contains(Call::signIn);
        if (answer) answer(signedIn);
    });
}

void LocalServices::reportAchievement(const std::string& id, double percent, Done answer) {
    later([this, id, percent, answer] {
        const bool kept = grants(Call::achievement) && raiseBest(achievementsFile, id, static_cast<long long>(percent));
        if (answer) answer(kept);
    });
}

void LocalServices::loadAchievements(TextsAnswer ids) {
    later([this, ids] {
        std::vector<std::string> found;
        if (grants(Call::achievement))
            for (const auto& achievement : readBests(achievementsFile)) found.push_back(achievement.first);
        ids(found);
    });
}

void LocalServices::showAchievements() { logBests("Achievements", achievementsFile); }

void LocalServices::reportScore(const std::string& board, long long score, Done answer) {
    later([this, board, score, answer] {
        const bool kept = grants(Call::score) && raiseBest(scoresFile, board, score);
        if (answer) answer(kept);
    });
}

// With a single player on the board, the top and the player's surroundings are the same page.
void LocalServices::loadScores(const std::string& board, PageStart, int rows, PageAnswer answer) {
    loadMoreScores({board, 0, true}, rows, std::move(answer));
}

void LocalServices::loadMoreScores(const PageToken& token, int rows, PageAnswer answer) {
    later([this, token, rows, answer] {
        answer(token.forward ? page(token.board, token.row, token.row + rows)
                             : page(token.board, token.row - rows, token.row));
    });
}

GameServices::ScorePage LocalServices::page(const std::string& board, int firstRow, int endRow) const {
    if (!grants(Call::score)) return {};
    std::vector<Score> all;
    if (const Bests bests = readBests(scoresFile); bests.contains(board))
        all.push_back({1, std::to_string(bests.at(board)), playerId});
    const int count = static_cast<int>(all.size());
    firstRow = std::clamp(firstRow, 0, count);
    endRow = std::clamp(endRow, firstRow, count);
    return {
        true, count, {all.begin() + firstRow, all.begin() + endRow}, {board, firstRow, false}, {board, endRow, true}};
}

void LocalServices::loadNames(const std::vector<std::string>& userIds, TextsAnswer names) {
    later([this, userIds, names] {
        const auto known = grants(Call::score) ? std::ranges::count(userIds, playerId) : 0;
        names(std::vector<std::string>(static_cast<std::size_t>(known), playerName));
    });
}

void LocalServices::showLeaderboards() { logBests("Leaderboards", scoresFile); }

void LocalServices::openSavedGame(const std::string& name, SavedGameAnswer answer) {
    later([this, name, answer] {
        const bool opened = grants(Call::open) && fetch(slotFile(name)).has_value();
        answer(statusOf(opened), {name, opened ? readSlot(name).value_or(Slot{}).description : ""});
    });
}

void LocalServices::readSavedGame(const SavedGame& game, BytesAnswer answer) {
    later([this, name = game.name, answer] {
        const auto slot = grants(Call::read) ? readSlot(name) : std::nullopt;
        answer(statusOf(slot.has_value()), slot ? slot->bytes : "");
    });
}

void LocalServices::commitSavedGame(const SavedGame& game, std::string description, std::string bytes,
                                    SavedGameAnswer answer) {
    later([this, game, description = std::move(description), bytes = std::move(bytes), answer] {
        const bool kept = grants(Call::commit) && store(slotFile(game.name), description + '\0' + bytes);
        if (answer) answer(statusOf(kept), kept ? SavedGame{game.name, description} : game);
    });
}

}  // namespace engine
