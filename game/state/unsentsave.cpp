#include "game/state/unsentsave.h"

#include <sstream>

#include "engine/storage/files.h"
#include "game/state/saverecord.h"

namespace state {
namespace {

std::string fileName() { return "cloudsave.unsent-" + GameServices::client().storeId(); }

// The description; the version, the play time and the copy's name, of which earlier versions wrote only the first;
// each part ended by a zero byte. Then the record.
std::optional<UnsentSave> parse(const std::string& stored) {
    const auto first = std::find(stored.begin(), stored.end(), '\0');
    if (first == stored.end()) return std::nullopt;
    const auto second = std::find(first + 1, stored.end(), '\0');
    if (second == stored.end()) return std::nullopt;
    UnsentSave save{{.description = {stored.begin(), first}}, {second + 1, stored.end()}};
    std::istringstream origin(std::string(first + 1, second));
    std::getline(origin, save.game.version, ' ');
    origin >> save.game.playTime >> save.game.copy;
    if (!SaveRecord::read(save.bytes)) return std::nullopt;
    return save;
}

}  // namespace

bool UnsentSave::keep() const {
    const std::string origin = game.version + " " + std::to_string(game.playTime) + " " + game.copy;
    return Files::write(fileName(), game.description + '\0' + origin + '\0' + bytes);
}

std::optional<UnsentSave> UnsentSave::kept() {
    const std::string file = fileName();
    if (!Files::exists(file)) return std::nullopt;
    std::optional<UnsentSave> save = parse(Files::read(file).value_or(""));
    if (!save) warn(file + (Files::setAside(file) ? " is damaged and was set aside" : " is damaged"));
    return save;
}

void UnsentSave::forget() { Files::remove(fileName()); }

}  // namespace state
