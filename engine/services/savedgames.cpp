#include "engine/services/savedgames.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <sstream>

#include "engine/application/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view ending = ".slot", previousEnding = ".previous.slot";
constexpr std::string_view earlierPrevious = "vorlsave.previous";  // the save before the last, of earlier versions
constexpr std::string_view eveningsMark = "\nbuilds on", playedMark = "\nplayed ";
constexpr std::size_t mostEvenings = 500, longestName = 40, longestHead = 1 << 16;

std::string fingerprint(std::string_view bytes) {
    uint64_t sum = 14695981039346656037u;
    for (const unsigned char byte : bytes) sum = (sum ^ byte) * 1099511628211u;
    char digits[16];
    return {digits, std::to_chars(digits, digits + sizeof digits, sum, 16).ptr};
}

}  // namespace

std::uint64_t SavedGame::time() const {
    std::uint64_t longest = 0;
    for (const Evening& each : evenings) longest = std::max(longest, each.time);
    return longest;
}

bool SavedGame::has(const SavedGame& other) const {
    return other.evenings.empty() || std::ranges::any_of(evenings, [&](const Evening& each) {
               return each.name == other.evenings.back().name && each.time >= other.evenings.back().time;
           });
}

// Where folders are made alike, the newer file wins. So a later save is dated later, whatever the clock says.
SavedGame SavedGame::after(const std::string& evening, std::uint64_t later) const {
    SavedGame next = *this;
    const bool goesOn = std::erase_if(next.evenings, [&](const Evening& each) { return each.name == evening; }) > 0;
    if (next.evenings.size() > mostEvenings)
        next.evenings.erase(next.evenings.begin(), next.evenings.end() - mostEvenings);
    next.evenings.push_back({evening, later});
    next.date = std::max(FileTime::clock::now(), goesOn ? date + std::chrono::seconds(2) : FileTime::min());
    return next;
}

// All in one file, so that they never disagree: the description, the evenings, the play time and a checksum, a zero
// byte and the bytes.
std::string SavedGame::text() const {
    std::string head = description + std::string(eveningsMark);
    for (const Evening& each : evenings) head += " " + each.name + " " + std::to_string(each.time);
    head += std::string(playedMark) + std::to_string(time());
    return head + " sum " + fingerprint(head + bytes) + '\0' + bytes;
}

std::optional<SavedGame> SavedGame::parse(const std::string& text) {
    const std::size_t zero = text.find('\0'), played = text.rfind(playedMark, zero),
                      list = text.rfind(eveningsMark, played);
    if (zero > longestHead || list == text.npos) return std::nullopt;
    SavedGame game{.description = text.substr(0, list), .bytes = text.substr(zero + 1)};
    std::istringstream words(text.substr(list + eveningsMark.size(), played - list - eveningsMark.size()));
    for (Evening each; words >> each.name >> each.time;)
        if (each.name.size() <= longestName && each.name.find('/') == each.name.npos) game.evenings.push_back(each);
    if (game.evenings.empty() || game.text() != text) return std::nullopt;
    std::ranges::stable_sort(game.evenings, {}, &Evening::time);  // earlier versions had them by name
    return game;
}

std::optional<SavedGame> SavedGames::read(const std::string& file) const {
    std::optional<SavedGame> game = SavedGame::parse(folder.readPlain(file).value_or(""));
    if (std::error_code ignored; game) game->date = fs::last_write_time(folder.root / file, ignored);
    return game;
}

// Calls `action` with each file and what it holds, which is nothing when it is damaged. False when the system would not
// read one of them: that may come back.
bool SavedGames::forEach(const auto& action) const {
    bool all = true;
    for (const std::string& file : folder.names()) {
        if (!file.ends_with(ending) && file != earlierPrevious) continue;
        try {
            action(file, read(file));
        } catch (const Files::Unreadable& error) {
            warn(error.what());
            all = false;
        }
    }
    return all;
}

SavedGame SavedGames::longest() const {
    SavedGame longest;
    forEach([&](const std::string&, const std::optional<SavedGame>& game) {
        if (game && game->order() > longest.order()) longest = *game;
    });
    return longest;
}

bool SavedGames::setDamagedAside() const {
    bool damaged = false;
    const bool all = forEach([&](const std::string& file, const std::optional<SavedGame>& game) {
        if (game) return;
        warn(file + (folder.setAside(file) ? " is damaged and was set aside" : " is damaged"));
        damaged = true;
    });
    return damaged || !all;
}

bool SavedGames::store(const SavedGame& live) const try {
    const std::string& evening = live.evenings.back().name;
    const std::string file = evening + std::string(ending);
    const std::optional<SavedGame> there = read(file);
    if (there && (there->order() == live.order() || !live.has(*there))) return true;
    if (there) folder.rename(file, evening + std::string(previousEnding));  // should the next one be damaged
    if (!folder.write(file, live.text(), live.date)) return false;
    if (!there) tidy(live);
    return true;
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return false;
}

// Of those on which the live game builds all but the newest are removed. Nothing else ever is.
void SavedGames::tidy(const SavedGame& live) const {
    std::vector<std::pair<std::uint64_t, std::string>> old;
    forEach([&](const std::string& file, const std::optional<SavedGame>& game) {
        if (game && game->order() != live.order() && live.has(*game)) old.emplace_back(game->time(), file);
    });
    std::ranges::sort(old);
    if (!old.empty()) old.pop_back();
    for (const auto& [time, file] : old) folder.remove(file);
}

}  // namespace engine
