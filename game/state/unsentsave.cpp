#include "game/state/unsentsave.h"

#include "engine/storage/files.h"
#include "game/state/savedtime.h"
#include "game/state/saverecord.h"

namespace state {
namespace {

// The two descriptions, each ended by a zero byte, then the record.
const std::string file = "cloudsave.unsent";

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

bool UnsentSave::keep() const { return Files::write(file, description + '\0' + lastSeen + '\0' + bytes); }

std::optional<UnsentSave> UnsentSave::kept() {
    if (!Files::exists(file)) return std::nullopt;
    std::optional<UnsentSave> save = parse(Files::read(file).value_or(""));
    if (!save) warn(file + (Files::setAside(file) ? " is damaged and was set aside" : " is damaged"));
    return save;
}

void UnsentSave::forget() { Files::remove(file); }

// A changed description alone may be an earlier save of ours that was still under way.
bool UnsentSave::overtakenBy(const std::string& cloudDescription) const {
    const std::optional<Date> ours = SavedTime::described(description);
    const std::optional<Date> theirs = SavedTime::described(cloudDescription);
    return cloudDescription != lastSeen && ours && theirs && Clock::minutesBetween(*ours, *theirs) > 0;
}

}  // namespace state
