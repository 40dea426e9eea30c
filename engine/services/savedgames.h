#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/storage/files.h"

namespace engine {

// A save, and the evenings on which it builds. An evening is one start of the game.
struct SavedGame {
    struct Evening {
        std::string name;        // of its file, for people: when it began, and a few random letters
        std::uint64_t time = 0;  // play time of its last save on which this one builds, in logic frames
    };

    std::vector<Evening> evenings;  // its own comes last
    std::string description, bytes;
    FileTime date{};

    std::uint64_t time() const;  // always more than that of the save on which it builds
    auto order() const { return std::pair<std::uint64_t, const std::string&>(time(), bytes); }
    bool has(const SavedGame& other) const;  // whether it builds on the other save, or is it
    SavedGame after(const std::string& evening, std::uint64_t later) const;  // that evening's next save

    std::string text() const;                                        // with a checksum
    static std::optional<SavedGame> parse(const std::string& text);  // nothing when damaged
};

// An account's saved games in one of the two folders that hold them: the player's own, and one that several machines
// may share. Every evening has a file of its own, which nobody else changes, and whoever loads takes the longest of
// all. So no save needs a lock, and a program that copies the folder late, twice or half can do no harm.
class SavedGames {
public:
    explicit SavedGames(std::filesystem::path folder) : folder{std::move(folder)} {}

    SavedGame longest() const;  // one without evenings when there is none
    // Gives the evening's file the live game, unless it holds more already, and removes what has become needless.
    bool store(const SavedGame& live) const;
    bool setDamagedAside() const;  // and tells whether there was one, or one that cannot be read

private:
    std::optional<SavedGame> read(const std::string& file) const;
    bool forEach(const auto& action) const;
    void tidy(const SavedGame& live) const;

    Folder folder;
};

}  // namespace engine
