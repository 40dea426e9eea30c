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

std::vector<Account> Account::allIn(const fs::path& shared) {
    std::vector<Account> accounts;
    for (const std::string& id : Folder{shared}.names())
        if (idOf(nameOf(id)) == id) accounts.emplace_back(shared / id, nameOf(id));
    return accounts;
}

// The folder around it is never made: its disk may be away.
bool Account::reachable() const {
    std::error_code ignored;
    fs::create_directory(folder.root, ignored);
    return !fs::is_symlink(folder.root, ignored) && ::access((folder.root / "").c_str(), R_OK | W_OK | X_OK) == 0;
}

Account::Bests Account::bests(const std::string& file) const try {
    return parseBests(folder.readPlain(file).value_or(""));
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return {};
}

bool Account::raiseBest(const std::string& file, const std::string& key, long long value) const try {
    if (key.empty() || key.find_first_of(" \t\r\n") != key.npos) return false;
    if (!reachable()) return false;
    const Lock lock(folder.root);
    if (!lock) return false;
    Bests bests = parseBests(folder.readPlain(file).value_or(""));
    long long& best = bests.try_emplace(key, value).first->second;
    best = std::max(best, value);
    std::string text;
    for (const auto& [each, kept] : bests) text += each + " " + std::to_string(kept) + "\n";
    return folder.write(file, text);
} catch (const Files::Unreadable& error) {
    warn(error.what());
    return false;
}

}  // namespace engine
