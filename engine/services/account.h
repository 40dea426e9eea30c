#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/services/savedgames.h"

namespace engine {

// One player's folder of the game services. Several games may use it at once, and strangers may have written it.
class Account {
public:
    using Bests = std::map<std::string, long long>;  // achievements and scores alike

    static std::string idOf(const std::string& name);  // fit for a path; empty for a name that is refused
    static std::vector<Account> allIn(const std::filesystem::path& shared);

    Account(std::filesystem::path folder, const std::string& name) : id(idOf(name)), name(name), folder{folder} {}

    std::string id, name;

    bool reachable() const;  // for reading and writing; it is made where there is none yet
    SavedGames saves() const { return SavedGames(folder.root); }
    Bests bests(const std::string& file) const;
    bool raiseBest(const std::string& file, const std::string& key, long long value) const;

private:
    Folder folder;
};

}  // namespace engine
