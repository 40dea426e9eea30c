/*
 * The file work and the process work of a bake: listing sources, sharing jobs among threads,
 * hashing, reading, writing and running other programs. Whatever is written goes first to a draft
 * beside its target and is then renamed over it, so a reader meets the old content or the new, but
 * no half of either.
 */
#include "tools/baker/workshop.h"

#include "tools/baker/statusline.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <fstream>
#include <future>
#include <set>

namespace baker {
namespace {

// Raise it whenever the same source is baked into something else, so that old caches are passed over.
constexpr uint64_t cacheVersion = 1;

// The process id keeps apart bakes that run at the same time, the counter the threads of one:
// "a.png" may become "a.png.4711-3.draft". Being in the target's folder, it can be renamed without
// crossing file systems.
fs::path draftOf(const fs::path& file) {
    static std::atomic<int> drafts;
    return file.string() + "." + std::to_string(getpid()) + "-" + std::to_string(++drafts) + ".draft";
}

// Takes over the descriptor and closes it. A piece may end inside a line: of "ab\ncd", "ab" is
// passed on and "cd" waits for more, or for the end.
void readLines(int from, const std::function<void(const std::string&)>& hear) {
    std::string text;
    char piece[4096];
    for (ssize_t size; (size = read(from, piece, sizeof piece)) > 0;) {
        text.append(piece, static_cast<size_t>(size));
        for (size_t end; (end = text.find('\n')) != text.npos; text.erase(0, end + 1)) hear(text.substr(0, end));
    }
    if (!text.empty()) hear(text);
    close(from);
}

}  // namespace

std::vector<fs::path> Workshop::files(const fs::path& folder, std::initializer_list<std::string_view> endings) const {
    std::vector<fs::path> found;
    if (!fs::is_directory(source / folder)) return found;
    for (const auto& entry : fs::recursive_directory_iterator(source / folder)) {
        const std::string name = entry.path().filename();
        const auto fits = [&name](std::string_view ending) { return name.ends_with(ending); };
        if (!name.starts_with('.') && std::ranges::any_of(endings, fits)) found.push_back(entry.path());
    }
    // The directory iterator promises no order; sorting makes the result the same on every run.
    std::ranges::sort(found, {}, [](const fs::path& file) -> const std::string& { return file.native(); });
    return found;
}

// With the folder "maps", town/inn.yaml below it gives "town/inn". Only the last ending goes.
std::string Workshop::nameOf(const fs::path& file, const fs::path& folder) const {
    return file.lexically_relative(source / folder).replace_extension();
}

Place Workshop::placeOf(const fs::path& file, int line) const {
    return Place::in("content" / file.lexically_relative(source), line);
}

// Workers draw the next index from a shared counter, so a slow job holds up only its own thread,
// and jobs run in no fixed order. An exception ends its worker and comes out of get() here, after
// the remaining futures have waited for theirs.
void Workshop::inParallel(const std::string& doing, size_t count, const std::function<void(size_t)>& job) const {
    StatusLine status;
    std::atomic<size_t> next = 0, done = 0;
    std::vector<std::future<void>> workers(std::min(count, jobs));
    for (auto& worker : workers) {
        worker = std::async(std::launch::async, [&] {
            for (size_t i = next++; i < count; i = next++) {
                job(i);
                status.say(doing + " " + std::to_string(++done) + " of " + std::to_string(count));
            }
        });
    }
    for (auto& worker : workers) worker.get();
}

std::string hashOf(std::string_view bytes) {
    // Each step below can be undone, so another version gives the same bytes another hash.
    uint64_t hash = 0xcbf29ce484222325 + cacheVersion;
    for (unsigned char byte : bytes) {
        hash = (hash ^ byte) * 0x9e3779b97f4a7c15;
        // Multiplying carries bits only upwards; this brings the high half back down.
        hash ^= hash >> 32;
    }
    char text[17];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
    return text;
}

std::string readFile(const fs::path& file) {
    std::error_code failure;
    const size_t size = fs::file_size(file, failure);
    std::string bytes(failure ? 0 : size, '\0');
    std::ifstream in(file, std::ios::binary);
    // Cuts the string to what was really read, which is nothing if the file did not open.
    bytes.resize(in.read(bytes.data(), static_cast<std::streamsize>(bytes.size())).gcount());
    return bytes;
}

void writeFile(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    const fs::path draft = draftOf(file);
    std::ofstream out(draft, std::ios::binary);
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing flushes, so a full disk shows up in the check below, before the target is touched.
    out.close();
    if (!out) throw std::runtime_error("cannot write " + file.string());
    fs::rename(draft, file);
}

void mirror(const std::vector<fs::path>& files, const fs::path& folder) {
    fs::create_directories(folder);
    std::set<fs::path> wanted;
    for (const fs::path& file : files) {
        const fs::path target = *wanted.insert(folder / file.filename()).first;
        std::error_code failure;
        // Renaming one hard link over another of the same file does nothing and would leave the
        // draft behind. A missing target only sets `failure` and goes on.
        if (fs::equivalent(file, target, failure)) continue;
        const fs::path draft = draftOf(target);
        fs::create_hard_link(file, draft, failure);
        if (failure) fs::copy_file(file, draft);
        fs::rename(draft, target);
    }
    // Drafts are spared because another bake may be about to rename them.
    for (const auto& entry : fs::directory_iterator(folder))
        if (!wanted.contains(entry.path()) && entry.path().extension() != ".draft") fs::remove(entry.path());
}

int runProgram(const std::vector<std::string>& words, const std::function<void(const std::string&)>& hear) {
    std::vector<char*> arguments;
    for (const std::string& word : words) arguments.push_back(const_cast<char*>(word.c_str()));
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    int ends[2] = {-1, -1};
    if (hear) {
        // Close-on-exec keeps the pipe out of programs started meanwhile by other threads; the
        // copies made by dup2 stay open in the child.
        if (pipe2(ends, O_CLOEXEC) != 0) throw std::runtime_error("cannot listen to " + words[0]);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
        posix_spawn_file_actions_adddup2(&actions, ends[1], STDERR_FILENO);
    }
    pid_t child = 0;
    const int failure = posix_spawnp(&child, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (hear) {
        // While this end is open, the reading below would not come to an end. Reading comes before
        // waiting, since a child facing a full pipe would not exit.
        close(ends[1]);
        readLines(ends[0], hear);
    }
    int status = 0;
    // As in a shell, 127 means it could not be started, and death by signal 9 gives 128 + 9 = 137.
    if (failure || waitpid(child, &status, 0) < 0) return 127;
    return WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
}

}  // namespace baker
