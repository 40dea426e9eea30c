#include "game/state/devicesave.h"

#include <algorithm>
#include <filesystem>
#include <random>
#include <set>
#include <sstream>

#include "engine/services/account.h"
#include "engine/storage/files.h"
#include "game/state/savenotice.h"
#include "game/state/saverecord.h"

namespace state {
namespace {

const std::string prefix = "cloudsave.", previous = ".previous";

std::string newDevice() {
    std::random_device random;
    return Account::fingerprint(std::to_string(random()) + " " + std::to_string(random()));
}

std::uint64_t timeOf(const std::string& device, const GameServices::SavedGame& game) {
    const auto found = game.devices.find(device);
    return found == game.devices.end() ? 0 : found->second;
}

std::set<std::string> keptFiles() {
    std::set<std::string> files;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(Files::folder(), error), end; !error && entry != end;
         entry.increment(error)) {
        std::string name = entry->path().filename();
        if (name.ends_with(previous)) name.resize(name.size() - previous.size());
        if (name.starts_with(prefix) && name.find_first_of(".-", prefix.size()) == name.npos) files.insert(name);
    }
    return files;
}

void setAside(const std::string& file) {
    warn(file + (Files::setAside(file) ? " is damaged and was set aside" : " is damaged"));
}

// Earlier versions kept only a save that had not arrived: its description; the version on which it builds, and its play
// time; each part ended by a zero byte. Then the record.
void adoptEarlier(const DeviceSave& fresh) {
    const std::string file = prefix + "unsent-" + fresh.store;
    if (!Files::exists(file)) return;
    DeviceSave save = fresh;
    std::istringstream stored(Files::read(file).value_or(""));
    std::string facts, version;
    std::getline(stored, save.game.description, '\0');
    std::getline(stored, facts, '\0');
    save.bytes.assign(std::istreambuf_iterator<char>(stored), {});
    if (!SaveRecord::read(save.bytes)) return setAside(file);
    std::istringstream origin(facts);
    std::getline(origin, version, ' ');
    origin >> save.game.playTime;
    save.game.devices[save.device] = ++save.game.playTime;
    if (!version.empty()) save.game.devices[version] = 1;
    save.atHome = true;  // at that time the place told whose a save was
    if (!save.keep()) throw Files::Unreadable(file + " cannot be taken over");
    Files::remove(file);
}

std::optional<DeviceSave> parse(const std::string& stored) {
    const Account::Slot outer = Account::Slot::parse("", stored);
    if (outer.bytes.empty() || Account::Slot{{.description = outer.game.description}, outer.bytes}.written() != stored)
        return std::nullopt;
    const Account::Slot inner = Account::Slot::parse("", outer.bytes);
    DeviceSave save{inner.game, inner.bytes};
    std::istringstream facts(outer.game.description);
    std::string home;
    for (std::string* fact : {&save.player, &save.store, &save.device, &home}) std::getline(facts, *fact);
    save.atHome = !home.empty();
    save.game.version.clear();
    return save;
}

std::vector<DeviceSave> all() {
    std::vector<DeviceSave> saves;
    for (const std::string& newest : keptFiles()) {
        std::optional<DeviceSave> save;
        for (const std::string& file : {newest, newest + previous}) {
            if (save || !Files::exists(file)) continue;
            save = parse(Files::read(file).value_or(""));
            if (save) save->outdated = file != newest;
            else setAside(file);
        }
        if (save) saves.push_back(std::move(*save));
        else savenotice::deviceSaveLost();
    }
    std::ranges::sort(saves, std::greater(), [](const DeviceSave& save) { return save.game.playTime; });
    return saves;
}

}  // namespace

// A saved game in another, so that a checksum covers all.
bool DeviceSave::keep() const {
    const std::string facts = player + "\n" + store + "\n" + device + "\n" + (atHome ? "at home" : "");
    const std::string file = prefix + device;
    Files::rename(file, file + previous);
    return Files::write(file, Account::Slot{{.description = facts}, Account::Slot{game, bytes}.written()}.written());
}

bool DeviceSave::becomeCopy(const std::string& name) {
    if (!Files::write(name, Account::Slot{game, bytes}.written())) return false;
    for (const std::string& end : {std::string(), previous}) Files::remove(prefix + device + end);
    device = newDevice();
    return true;
}

DeviceSave DeviceSave::of(const GameServices::SavedGame& there) {
    const GameServices& client = GameServices::client();
    DeviceSave own{.device = newDevice(), .player = client.userId(), .store = client.storeId()};
    adoptEarlier(own);
    for (DeviceSave& each : all()) {
        if (!each.isOfAccount(there)) continue;
        own = std::move(each);
        if (!own.isIn(there)) break;
    }
    own.store = client.storeId();
    own.atHome = client.staysHere() && (own.atHome || own.bytes.empty());
    return own;
}

// Other devices may have played on. They keep what is theirs, so only our own last save has to be in it.
bool DeviceSave::isIn(const GameServices::SavedGame& there) const {
    const std::uint64_t ours = timeOf(device, game), theirs = timeOf(device, there);
    return there.playTime >= game.playTime && (theirs == ours || (outdated && theirs > ours));
}

// Two players may bear one name, so the place alone tells only of a game on this device's own disk, as while the other
// disk was away, and of one that an earlier version has saved, which names no devices.
bool DeviceSave::isOfAccount(const GameServices::SavedGame& there) const {
    const GameServices& client = GameServices::client();
    if (player != client.userId()) return false;
    if (std::ranges::any_of(game.devices, [&](const auto& entry) { return there.devices.contains(entry.first); }))
        return true;
    const bool played = game.devices.contains(device), namesNone = there.devices.contains(there.version);
    return store == client.storeId() && (there.version.empty() || atHome || (played && namesNone));
}

}  // namespace state
