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
        std::string text{};  // as it is stored
        bool damaged() const { return bytes.empty() && !game.version.empty(); }
        std::string written() const;  // with a checksum
        static Slot parse(const std::string& name, const std::string& text);
    };

    static std::string idOf(const std::string& name);  // fit for a path; empty for a name that is refused
    static std::string fingerprint(std::string_view bytes);
    static std::optional<Account> open(const std::filesystem::path& shared, const std::string& name);  // or makes it
    static Account alone(const std::filesystem::path& folder, const std::string& name);  // which shares with nobody
    static std::vector<Account> allIn(const std::filesystem::path& shared);

    Account(std::filesystem::path folder, const std::string& name) : id(idOf(name)), name(name), folder{folder} {}

    std::string id, name;
    std::string store;       // letters and digits that tell this account and its folder from any other
    bool staysHere = false;  // it lies on this device's own disk, and nobody carries it to another

    Bests bests(const std::string& file) const;
    bool raiseBest(const std::string& file, const std::string& key, long long value) const;

    // Nothing when it cannot be read. Of a damaged or missing one, the version before it.
    std::optional<Slot> slot(const std::string& slotName) const;
    // Replaces what it builds on. Against any other save the longer play time stands, and in a tie the one that is
    // there; the other is kept as a copy, and a game that gave way goes on as that copy.
    std::optional<GameServices::SavedGame> commit(Slot slot) const;

private:
    std::optional<std::string> read(const std::string& file) const;
    bool replace(const Slot& there, bool unseen, const std::string& text) const;

    Folder folder;
};

}  // namespace engine
