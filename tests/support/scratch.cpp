#include "tests/support/scratch.h"

#include "engine/content/datafile.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <list>
#include <sstream>

namespace tests {

Scratch::Scratch() {
    std::string name = fs::temp_directory_path() / "vorl-scratch-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("cannot make " + name);
    folder = name;
    fs::create_directory(folder / "content");
}

Scratch::~Scratch() {
    std::error_code ignored;
    fs::remove_all(folder, ignored);
}

void Scratch::write(const fs::path& file, const std::string& text) const {
    fs::create_directories((folder / file).parent_path());
    std::ofstream(folder / file, std::ios::binary) << text;
}

std::string Scratch::read(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file, std::ios::binary).rdbuf();
    return text.str();
}

// The sanitized build holds only the tests.
fs::path Scratch::program(const std::string& name) {
    const fs::path here = fs::read_symlink("/proc/self/exe").parent_path();
    return fs::exists(here / name) ? here / name : here.parent_path() / "fast" / name;
}

Outcome Scratch::run(const std::string& name, const std::vector<std::string>& arguments) const {
    const fs::path file = program(name), log = folder / "output.txt";
    std::vector<char*> words{const_cast<char*>(file.c_str())};
    for (const std::string& argument : arguments) words.push_back(const_cast<char*>(argument.c_str()));
    words.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_addopen(&actions, STDOUT_FILENO, log.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0644);
    posix_spawn_file_actions_adddup2(&actions, STDOUT_FILENO, STDERR_FILENO);
    pid_t child = 0;
    const int failure = posix_spawn(&child, file.c_str(), &actions, nullptr, words.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    int status = 0;
    if (failure || waitpid(child, &status, 0) < 0) throw std::runtime_error("cannot run " + file.string());
    return {WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status), read(log)};
}

Outcome Scratch::bake(const std::vector<std::string>& options) const {
    std::vector<std::string> words{"--source",     folder / "content", "--out",
                                   folder / "out", "--cache",          folder / "cache"};
    words.insert(words.end(), options.begin(), options.end());
    return run("baker", words);
}

engine::Data Scratch::baked() const {
    static auto& files = *new std::list<engine::DataFile>;
    return files.emplace_back(read(folder / "out/content.bin")).root();
}

std::vector<std::string> namesIn(const fs::path& folder, const std::string& ending) {
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ending) names.push_back(entry.path().stem());
    std::ranges::sort(names);
    return names;
}

std::string caseName(std::string name) {
    std::ranges::replace_if(
        name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
    return name;
}

}  // namespace tests
