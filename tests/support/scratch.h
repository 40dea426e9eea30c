#pragma once

#include "engine/content/data.h"

#include <filesystem>
#include <map>

namespace tests {

namespace fs = std::filesystem;

struct Outcome {
    int status = 0;
    std::string output;
};

// A folder of one test's own, in which it may write content and run the optimised programs.
class Scratch {
public:
    Scratch();
    ~Scratch();
    Scratch(const Scratch&) = delete;
    Scratch& operator=(const Scratch&) = delete;

    void write(const fs::path& file, const std::string& text) const;
    Outcome run(const std::string& program, const std::vector<std::string>& arguments) const;
    // From content/ to out/ of this folder, with a cache of its own unless the options name another.
    Outcome bake(const std::vector<std::string>& options = {}) const;
    engine::Data baked() const;  // valid for the rest of the run

    static fs::path program(const std::string& name);
    static std::string read(const fs::path& file);

    fs::path folder;
};

// For tests that make a case of each file in a folder.
std::vector<std::string> namesIn(const fs::path& folder, const std::string& ending);
std::string caseName(std::string name);

}  // namespace tests
