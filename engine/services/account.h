#pragma once

#include <map>

#include "engine/services/gameservices.h"
#include "engine/storage/files.h"

namespace engine {

// One player's folder of the game services. Several games may use it at once, and strangers may have written it.
class Account {
public:
    using Bests = std::map<std::string, long long>;  // achievements and scores alike
    struct Slot {
        GameServices::SavedGame game;
        std::string bytes;
        bool damaged = false;
    };

    static std::string idOf(const std::string& name);  // fit for a path; empty for a name that is refused
    static std::string fingerprint(std::string_view bytes);
    static std::optional<Account> open(const std::filesystem::path& shared, const std::string& name);  // or makes it
    static Account alone(const std::filesystem::path& folder, const std::string& name);  // which shares with nobody
    static std::vector<Account> allIn(const std::filesystem::path& shared);

    Account(std::filesystem::path folder, const std::string& name) : id(idOf(name)), name(name), folder{folder} {}

    std::string id, name;

    Bests bests(const std::string& file) const;
    bool raiseBest(const std::string& file, const std::string& key, long long value) const;

    std::optional<Slot> slot(const std::string& slotName) const;  // nothing when it cannot be read
    // Gives the new version. The old one is copied first, unless it is among those that were `seen`.
    std::optional<std::string> commit(const Slot& slot, const std::vector<std::string>& seen) const;

private:
    std::optional<std::string> fetch(const std::string& file) const;

    Folder folder;
};

}  // namespace engine
