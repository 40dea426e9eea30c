#include "engine/services/account.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <chrono>
#include <cstring>
#include <sstream>
#include <utility>

#include "engine/application/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::size_t longestName = 64;
constexpr int lockTries = 2000, microsecondsBetweenTries = 1000;
constexpr off_t largestFileBytes = 4 << 20;
constexpr std::string_view devicesMark = "\nbuilds on", playedMark = "\nplayed ";
constexpr std::size_t mostDevices = 500, longestDevice = 16, longestHead = 1 << 16;

// Keeps other games from changing an account. One that hangs with the lock costs us a call, not the game.
class Lock {
public:
    explicit Lock(const fs::path& folder) {
        if (std::error_code ignored; fs::is_symlink(folder, ignored)) return;
        file = ::open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC, 0666);
        for (int tries = 0; file >= 0 && !held && tries < lockTries; ++tries) {
            held = ::flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;  // some disks have no locks
            if (!held) ::usleep(microsecondsBetweenTries);
        }
    }
    Lock(const Lock&) = delete;
    ~Lock() {
        if (file >= 0) ::close(file);
    }
    explicit operator bool() const { return held; }

private:
    int file = -1;
    bool held = false;
};

// An empty mount point lies there too.
bool onOwnDisk(const fs::path& folder) {
    struct stat place, own;
    if (::stat(folder.c_str(), &place) != 0) return false;
    return std::ranges::any_of(std::array{fs::path("/"), Files::folder()}, [&](const fs::path& here) {
        return ::stat(here.c_str(), &own) == 0 && own.st_dev == place.st_dev;
    });
}

bool makeWritable(const fs::path& folder) {
    std::error_code ignored;
    fs::create_directory(folder, ignored);
    return Lock(folder) && ::access(folder.c_str(), W_OK) == 0;
}

std::string nameOf(std::string_view id) {
    std::string name;
    while (!id.empty()) {
        const bool coded = id[0] == '%' && id.size() >= 3;
        unsigned letter = static_cast<unsigned char>(id[0]);
        if (coded) std::from_chars(id.data() + 1, id.data() + 3, letter, 16);
        name += static_cast<char>(letter);
        id.remove_prefix(coded ? 3 : 1);
    }
    return name;
}

Account::Bests parseBests(const std::string& text) {
    Account::Bests bests;
    std::istringstream lines(text);
    for (std::string line, key; std::getline(lines, line);) {
        std::istringstream words(line);
        if (long long value = 0; words >> key >> value) bests[key] = value;
    }
    return bests;
}

int readAll(int file, std::string& bytes) {
    struct stat facts;
    if (::fstat(file, &facts) != 0) return errno;
    if (!S_ISREG(facts.st_mode) || facts.st_size > largestFileBytes) return EINVAL;
    bytes.resize(static_cast<std::size_t>(facts.st_size));
    for (std::size_t at = 0; at < bytes.size();) {
        const ssize_t count = ::read(file, bytes.data() + at, bytes.size() - at);
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) return count < 0 ? errno : EIO;
        at += static_cast<std::size_t>(count);
    }
    return 0;
}

// Gives the errno, or 0. Whoever may write there may have laid a link to a private file, or a pipe.
int readPlainFile(const fs::path& folder, const std::string& name, std::string& bytes) {
    const int place = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
    if (place < 0) return errno == ENOENT ? ENODEV : errno;  // a disk that is away is not empty
    const int file = ::openat(place, name.c_str(), O_RDONLY | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC);
    const int error = file < 0 ? errno : readAll(file, bytes);
    if (file >= 0) ::close(file);
    ::close(place);
    return error;
}

std::string slotFile(const std::string& name) { return name + ".slot"; }
std::string previousFile(const std::string& name) { return name + ".previous"; }

// Named after what it holds: where copies of the folder are made alike, none takes another's place.
std::string copyFile(const std::string& name, const std::string& text) {
    return name + ".replaced-" + Account::fingerprint(text);
}

// Whether `game` builds on all that went into `other`.
bool covers(const GameServices::SavedGame& game, const GameServices::SavedGame& other) {
    return std::ranges::all_of(other.devices, [&](const auto& entry) {
        const auto own = game.devices.find(entry.first);
        return entry.second <= (own == game.devices.end() ? 0 : own->second);
    });
}

// The devices of a save that gave way, so that they know the one that stands as theirs.
bool addDevices(GameServices::SavedGame& standing, const GameServices::SavedGame& other) {
    const std::size_t before = standing.devices.size();
    for (const auto& entry : other.devices) standing.devices.try_emplace(entry.first, 0);
    return standing.devices.size() > before;
}

}  // namespace

// The description, the devices, the play time and a checksum, a zero byte and the bytes: in one file, so that they
// never disagree.
std::string Account::Slot::written() const {
    std::string head = game.description;
    if (!game.devices.empty()) head += devicesMark;
    for (const auto& [device, time] : game.devices) head += " " + device + " " + std::to_string(time);
    head += std::string(playedMark) + std::to_string(game.playTime);
    return head + " sum " + fingerprint(head + bytes) + '\0' + bytes;
}

// The earliest versions wrote neither play time nor checksum, and later ones no devices. Such a save stands for one.
Account::Slot Account::Slot::parse(const std::string& name, const std::string& text) {
    Slot damaged{{.name = name, .version = fingerprint(text)}, "", text};
    damaged.game.devices = {{damaged.game.version, 1}};
    const std::size_t zero = text.find('\0');
    if (zero == 0 || zero > longestHead) return damaged;
    const std::size_t played = text.rfind(playedMark, zero), devices = text.rfind(devicesMark, played);
    Slot slot = damaged;
    slot.game.description = text.substr(0, std::min({zero, played, devices}));
    slot.bytes = text.substr(zero + 1);
    if (played == text.npos) return slot;
    std::from_chars(text.data() + played + playedMark.size(), text.data() + zero, slot.game.playTime);
    slot.game.devices.clear();
    if (devices != text.npos) {
        const std::size_t first = devices + devicesMark.size();
        std::istringstream words(text.substr(first, played - first));
        std::uint64_t time = 0;
        for (std::string device; words >> device >> time;)
            if (device.size() <= longestDevice) slot.game.devices[device] = time;
    }
    if (slot.written() != text) return damaged;
    auto& known = slot.game.devices;
    while (known.size() > mostDevices)
        known.erase(std::ranges::min_element(known, {}, [](const auto& entry) { return entry.second; }));
    if (slot.game.devices.empty()) slot.game.devices = damaged.game.devices;
    return slot;
}

std::string Account::idOf(const std::string& name) {
    if (name.size() > longestName) return "";
    std::string id;
    for (const unsigned char letter : name) {
        const bool plain = (letter < 128 && std::isalnum(letter)) || letter == '-' || letter == '_';
        if (plain) id += static_cast<char>(letter);
        else id += {'%', "0123456789ABCDEF"[letter / 16], "0123456789ABCDEF"[letter % 16]};
    }
    return id;
}

std::string Account::fingerprint(std::string_view bytes) {
    uint64_t sum = 14695981039346656037u;
    for (const unsigned char byte : bytes) sum = (sum ^ byte) * 1099511628211u;
    char digits[16];
    return {digits, std::to_chars(digits, digits + sizeof digits, sum, 16).ptr};
}

std::optional<Account> Account::open(const fs::path& shared, const std::string& name) {
    const std::string id = idOf(name);
    std::error_code ignored;
    Account account(shared / id, name);
    account.store = fingerprint(fs::weakly_canonical(fs::absolute(account.folder.root, ignored), ignored).string());
    account.staysHere = onOwnDisk(shared);
    const std::string place = account.folder.root.string();
    if (id.empty()) warn("A player's name has 1 to " + std::to_string(longestName) + " bytes");
    else if (!fs::is_directory(shared, ignored)) warn(shared.string() + " is no folder");
    else if (!makeWritable(account.folder.root)) warn(place + " cannot be written");
    else return account;
    return std::nullopt;
}

Account Account::alone(const fs::path& folder, const std::string& name) {
    std::error_code ignored;
    fs::create_directories(folder, ignored);
    return {folder, name};
}

std::vector<Account> Account::allIn(const fs::path& shared) {
    std::vector<Account> accounts;
    std::error_code error;
    for (fs::directory_iterator entry(shared, error); !error && entry != fs::directory_iterator();
         entry.increment(error)) {
        const std::string id = entry->path().filename();
        if (idOf(nameOf(id)) == id) accounts.emplace_back(entry->path(), nameOf(id));
    }
    return accounts;
}

// Nothing for a missing file. Throws Files::Unreadable.
std::optional<std::string> Account::read(const std::string& file) const {
    std::string bytes;
    int error = Files::readError ? Files::readError(file) : 0;
    if (error == 0) error = readPlainFile(folder.root, file, bytes);
    if (error == ENOENT) return std::nullopt;
    if (error != 0)
        throw Files::Unreadable((folder.root / file).string() + " cannot be read (" + std::strerror(error) + ")");
    return bytes;
}

Account::Bests Account::bests(const std::string& file) const try {
    return parseBests(read(file).value_or(""));
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return {};
}

bool Account::raiseBest(const std::string& file, const std::string& key, long long value) const try {
    if (key.empty() || key.find_first_of(" \t\r\n") != key.npos) return false;
    const Lock lock(folder.root);
    if (!lock) return false;
    Bests bests = parseBests(read(file).value_or(""));
    long long& best = bests.try_emplace(key, value).first->second;
    best = std::max(best, value);
    std::string text;
    for (const auto& [each, kept] : bests) text += each + " " + std::to_string(kept) + "\n";
    return folder.write(file, text);
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return false;
}

std::optional<Account::Slot> Account::slot(const std::string& slotName) const try {
    std::optional<std::string> stored = read(slotFile(slotName));
    if (!stored || Slot::parse(slotName, *stored).damaged())
        if (std::optional<std::string> previous = read(previousFile(slotName))) stored = std::move(previous);
    return stored ? Slot::parse(slotName, *stored) : Slot{{.name = slotName}};
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return std::nullopt;
}

std::optional<GameServices::SavedGame> Account::commit(Slot slot) const try {
    GameServices::SavedGame& game = slot.game;
    std::string text = slot.written();
    const std::string seen = std::exchange(game.version, fingerprint(text));
    const Lock lock(folder.root);
    std::optional<Slot> there = lock ? this->slot(game.name) : std::nullopt;
    if (!there || (there->game.version.empty() && !seen.empty())) return std::nullopt;
    if (there->game.version == game.version) return game;

    const bool unseen = !there->bytes.empty() && there->game.version != seen && !covers(game, there->game);
    if (unseen && game.copy.empty()) {
        if (there->game.playTime >= game.playTime) {
            game.copy = copyFile(game.name, text);
            if (addDevices(there->game, game)) replace(*there, false, there->written());
        } else if (addDevices(game, there->game)) {
            text = slot.written();
            game.version = fingerprint(text);
        }
    }
    const bool written = game.copy.empty() ? replace(*there, unseen, text) : folder.write(game.copy, text);
    return written ? std::optional(game) : std::nullopt;
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return std::nullopt;
}

bool Account::replace(const Slot& there, bool unseen, const std::string& text) const {
    const std::string& name = there.game.name;
    const std::string stored = read(slotFile(name)).value_or("");
    if (!stored.empty() && Slot::parse(name, stored).damaged() &&
        !folder.write(folder.freeName(name + ".damaged"), stored))
        return false;
    if (unseen && !folder.write(copyFile(name, there.text), there.text)) return false;
    if (!there.bytes.empty() && !folder.write(previousFile(name), there.text)) return false;
    const fs::path file = folder.root / slotFile(name);
    std::error_code ignored;
    const fs::file_time_type before = fs::last_write_time(file, ignored);
    if (!folder.write(slotFile(name), text)) return false;
    // Where copies of the folder are made alike, the newer file wins, and the other machine's clock may be ahead.
    if (fs::last_write_time(file, ignored) <= before)
        fs::last_write_time(file, before + std::chrono::seconds(2), ignored);
    return true;
}

}  // namespace engine
