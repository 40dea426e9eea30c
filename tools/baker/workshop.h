#pragma once

#include "tools/baker/tree.h"

#include <filesystem>
#include <functional>
#include <thread>

namespace baker {

namespace fs = std::filesystem;

// The folders of one bake. Several bakes may share a cache at the same time: what is in it is
// named by the hash of what it was made from, and appears whole or not at all.
struct Workshop {
    fs::path source, out, cache;
    bool dataOnly = false;  // no pictures or sounds are made: enough for the checker, not for the game
    size_t jobs = std::max(1u, std::thread::hardware_concurrency());  // at a time, also in the programs it starts

    // The files below a folder of the source that have one of the endings, in the order of their names.
    std::vector<fs::path> files(const fs::path& folder, std::initializer_list<std::string_view> endings) const;
    std::string nameOf(const fs::path& file, const fs::path& folder) const;  // from that folder, without ending
    Place placeOf(const fs::path& file, int line = 1) const;
    // `doing` tells a terminal how far it is: "Drawing" becomes "Drawing 5120 of 8120".
    void inParallel(const std::string& doing, size_t count, const std::function<void(size_t)>& job) const;
};

std::string hashOf(std::string_view bytes);
std::string readFile(const fs::path& file);  // empty when it cannot be read
void writeFile(const fs::path& file, std::string_view bytes);
// Makes the folder hold exactly these files: hard links where possible, else copies.
void mirror(const std::vector<fs::path>& files, const fs::path& folder);

// Runs a program without a shell and gives its exit status. `hear` gets the lines that it would print.
int runProgram(const std::vector<std::string>& words, const std::function<void(const std::string&)>& hear = {});

}  // namespace baker
