#include "engine/services/account.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <sstream>

#include "engine/application/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::size_t longestName = 64;
constexpr int lockTries = 2000, microsecondsBetweenTries = 1000;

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
    std::string key;
    for (long long value = 0; lines >> key >> value;) bests[key] = value;
    return bests;
}

// It holds the description, a zero byte and the bytes, so that the two never disagree.
std::string slotFile(const std::string& name) { return name + ".slot"; }

}  // namespace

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
    if (id.empty()) warn("A player's name has 1 to " + std::to_string(longestName) + " bytes");
    else if (!fs::is_directory(shared, ignored)) warn(shared.string() + " is no folder");
    else if (!makeWritable(shared / id)) warn((shared / id).string() + " cannot be written");
    else return Account(shared / id, name);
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

// Empty for a missing file. An unreadable one gives nothing and fails the call that needs it.
std::optional<std::string> Account::fetch(const std::string& file) const try {
    return folder.exists(file) ? folder.read(file) : "";
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return std::nullopt;
}

Account::Bests Account::bests(const std::string& file) const { return parseBests(fetch(file).value_or("")); }

bool Account::raiseBest(const std::string& file, const std::string& key, long long value) const {
    if (key.empty() || key.find_first_of(" \t\r\n") != key.npos) return false;
    const Lock lock(folder.root);
    const std::optional<std::string> stored = lock ? fetch(file) : std::nullopt;
    if (!stored) return false;
    Bests bests = parseBests(*stored);
    long long& best = bests.try_emplace(key, value).first->second;
    best = std::max(best, value);
    std::string text;
    for (const auto& [each, kept] : bests) text += each + " " + std::to_string(kept) + "\n";
    return folder.write(file, text);
}

std::optional<Account::Slot> Account::slot(const std::string& slotName) const {
    const std::optional<std::string> stored = fetch(slotFile(slotName));
    std::error_code ignored;
    if (!stored || !fs::is_directory(folder.root, ignored)) return std::nullopt;  // a disk that is away is not empty
    if (stored->empty() && !fs::exists(folder.root / slotFile(slotName), ignored)) return Slot{{slotName, "", ""}, ""};
    const std::size_t zero = stored->find('\0');
    if (zero == stored->npos || zero + 1 == stored->size()) return Slot{{slotName, "", fingerprint(*stored)}, "", true};
    return Slot{{slotName, stored->substr(0, zero), fingerprint(*stored)}, stored->substr(zero + 1)};
}

std::optional<std::string> Account::commit(const Slot& slot, const std::vector<std::string>& seen) const {
    const std::string file = slotFile(slot.game.name), fresh = slot.game.description + '\0' + slot.bytes;
    const Lock lock(folder.root);
    const std::optional<std::string> old = lock ? fetch(file) : std::nullopt;
    if (!old) return std::nullopt;
    const bool unseen = !old->empty() && *old != fresh && std::ranges::count(seen, fingerprint(*old)) == 0;
    if (unseen && !folder.write(folder.freeName(slot.game.name + ".replaced"), *old)) return std::nullopt;
    if (!folder.write(file, fresh)) return std::nullopt;
    return fingerprint(fresh);
}

}  // namespace engine
