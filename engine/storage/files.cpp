#include "engine/storage/files.h"

#include <fcntl.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::uintmax_t largestFileBytes = 4 << 20;
constexpr std::size_t blockBytes = 4096;

// Never destroyed: work that the closing game no longer waits for may still write.
fs::path& chosenFolder = *new fs::path;

// Never one that depends on the current folder: a start from elsewhere would find no saves.
fs::path playersFolder() {
    const char *data = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
    if (data && *data == '/') return fs::path(data) / "grumvoll";
    if (home && *home == '/') return fs::path(home) / ".local/share/grumvoll";
    static const fs::path loginHome = [] {
        const passwd* login = ::getpwuid(::getuid());
        return fs::path("/") / (login ? login->pw_dir : "");
    }();
    return loginHome / ".local/share/grumvoll";
}

std::optional<fs::path> locate(std::string_view path, const fs::path& root = Files::folder()) {
    const fs::path inside = fs::path(path).relative_path().lexically_normal();
    if (inside.empty() || *inside.begin() == ".." || path.find('\0') != path.npos) return std::nullopt;
    return root / inside;
}

bool allowed() { return !Files::diskAllows || Files::diskAllows(); }

[[noreturn]] void throwUnreadable(const fs::path& file, int error) {
    throw Files::Unreadable(file.string() + " cannot be read (" + std::strerror(error) + ") and was left as it is");
}

// Gives the errno, or 0. It stops once there are too many bytes for a save.
int readAll(const fs::path& path, std::string& bytes) {
    const int file = ::open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
    if (file < 0) return errno;
    int error = 0;
    for (char block[blockBytes]; error == 0 && bytes.size() <= largestFileBytes;) {
        const ssize_t count = ::read(file, block, sizeof block);
        if (count == 0) break;
        if (count > 0) bytes.append(block, static_cast<std::size_t>(count));
        else if (errno != EINTR) error = errno;
    }
    ::close(file);
    return error;
}

bool makeFolders(const fs::path& folder) {
    std::error_code error;
    return fs::is_directory(folder, error) || (allowed() && fs::create_directories(folder, error));
}

bool writeAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        if (!allowed()) return false;
        const ssize_t written = ::write(file, bytes.data(), std::min(bytes.size(), blockBytes));
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

// Always into a new file: in a shared folder, what has that name may be somebody's link.
bool writeAndFlush(const fs::path& path, std::string_view bytes) {
    ::unlink(path.c_str());
    const int file = allowed() ? ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0644) : -1;
    if (file < 0) return false;
    const bool flushed = writeAll(file, bytes) && allowed() && ::fsync(file) == 0;
    return ::close(file) == 0 && flushed;
}

// A new name outlasts a power cut only once its folder is flushed too. Some disks cannot do that, and say so.
bool renameAndFlush(const fs::path& from, const fs::path& to) {
    if (!allowed() || ::rename(from.c_str(), to.c_str()) != 0) return false;
    const int folder = ::open(to.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return true;
    const int error = ::fsync(folder) == 0 ? 0 : errno;
    ::close(folder);
    return error == 0 || error == EINVAL || error == EBADF || error == ENOTSUP || error == ENOSYS;
}

}  // namespace

void Files::setFolder(fs::path folder) { chosenFolder = std::move(folder); }

fs::path Files::folder() { return chosenFolder.empty() ? playersFolder() : chosenFolder; }

// The lock is on the folder itself, so it needs no room on the disk. Where there can be none, the game runs without.
bool Files::lock() {
    static int held = -1;
    if (held >= 0) ::close(held);
    makeFolders(folder());
    held = ::open(folder().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    return held < 0 || ::flock(held, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

// A link counts even while its target is away, as on a disk that is not mounted.
bool Folder::exists(std::string_view path) const {
    const auto file = locate(path, root);
    if (!file) return false;
    if (struct stat facts; ::lstat(file->c_str(), &facts) == 0) return true;
    if (errno != ENOENT && errno != ENOTDIR) throwUnreadable(*file, errno);
    return false;
}

std::optional<std::string> Folder::read(std::string_view path) const {
    if (!exists(path)) return std::nullopt;
    const fs::path file = *locate(path, root);
    std::string bytes;
    int error = Files::readError ? Files::readError(path) : 0;
    if (error == 0) error = readAll(file, bytes);
    if (error != 0) throwUnreadable(file, error);
    if (bytes.size() > largestFileBytes) return std::nullopt;
    return bytes;
}

bool Folder::write(std::string_view path, std::string_view bytes) const {
    const auto file = locate(path, root);
    if (!file || !makeFolders(root)) return false;
    const fs::path fresh = file->string() + ".new";
    if (writeAndFlush(fresh, bytes) && renameAndFlush(fresh, *file)) return true;
    ::unlink(fresh.c_str());
    return false;
}

std::string Folder::freeName(std::string_view stem) const {
    for (int number = 1;; ++number) {
        std::string name = std::string(stem) + std::to_string(number);
        const auto file = locate(name, root);
        if (std::error_code error; !file || !fs::exists(*file, error)) return name;
    }
}

bool Files::copy(std::string_view from, std::string_view to) {
    const auto bytes = read(from);
    return bytes && write(to, *bytes);
}

bool Files::createFolder(std::string_view path) {
    const auto folder = locate(path);
    return folder && makeFolders(*folder);
}

bool Files::remove(std::string_view path) {
    const auto file = locate(path);
    return file && allowed() && ::unlink(file->c_str()) == 0;
}

bool Files::rename(std::string_view from, std::string_view to) {
    const auto before = locate(from), after = locate(to);
    return before && after && allowed() && ::rename(before->c_str(), after->c_str()) == 0;
}

bool Files::setAside(std::string_view path, std::string_view reason) {
    const auto file = locate(path);
    const std::string aside = Folder{folder()}.freeName(std::string(path) + "." + std::string(reason));
    return file && renameAndFlush(*file, *locate(aside));
}

}  // namespace engine
