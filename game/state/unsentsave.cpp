#include "game/state/unsentsave.h"

#include "engine/storage/files.h"
#include "game/state/savedtime.h"
#include "game/state/saverecord.h"

namespace state {
namespace {

// Description and version, each ended by a zero byte, then the record.
std::string fileName() { return "cloudsave.unsent-" + GameServices::client().storeId(); }

std::optional<UnsentSave> parse(const std::string& stored) {
    const auto first = std::find(stored.begin(), stored.end(), '\0');
    if (first == stored.end()) return std::nullopt;
    const auto second = std::find(first + 1, stored.end(), '\0');
    if (second == stored.end()) return std::nullopt;
    UnsentSave save{{stored.begin(), first}, {first + 1, second}, {second + 1, stored.end()}};
    if (!SaveRecord::read(save.bytes)) return std::nullopt;
    return save;
}

}  // namespace

bool UnsentSave::keep() const { return Files::write(fileName(), description + '\0' + lastSeen + '\0' + bytes); }

std::optional<UnsentSave> UnsentSave::kept() {
    const std::string file = fileName();
    if (!Files::exists(file)) return std::nullopt;
    std::optional<UnsentSave> save = parse(Files::read(file).value_or(""));
    if (!save) warn(file + (Files::setAside(file) ? " is damaged and was set aside" : " is damaged"));
    return save;
}

void UnsentSave::forget() { Files::remove(fileName()); }

bool UnsentSave::setAside() { return Files::setAside(fileName(), "overtaken"); }

// Within one minute there is no telling, and the cloud's stands. The loser is kept as a copy either way.
bool UnsentSave::overtakenBy(const GameServices::SavedGame& game) const {
    const std::optional<Date> ours = SavedTime::described(description);
    const std::optional<Date> theirs = SavedTime::described(game.description);
    return game.version != lastSeen && ours && theirs && Clock::minutesBetween(*ours, *theirs) >= 0;
}

}  // namespace state
