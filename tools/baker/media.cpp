/*
 * Brings sounds, fonts and licences into the output. Sounds are rendered into the cache by a
 * Python script, and only when their sources have changed; their lengths are then read from the
 * Ogg files themselves. A lock on the cache keeps two bakers from rendering into it at once.
 * Faulty sounds are complained about and the work goes on, whereas a missing font throws and ends
 * the bake.
 */
#include "tools/baker/media.h"

#include "engine/sound/soundrate.h"
#include "tools/baker/statusline.h"

#include <fcntl.h>
#include <fontconfig/fontconfig.h>
#include <sys/file.h>
#include <unistd.h>

#include <cstring>
#include <fstream>
#include <optional>

namespace baker {
namespace {

// Waits until no other process holds the lock, and gives it up when the handle is closed.
// O_CLOEXEC keeps the handle from programs started meanwhile, which could otherwise hold the lock
// beyond its owner's life. A copy would close the same handle twice, so there is none.
class FileLock {
public:
    explicit FileLock(const fs::path& file) : handle(open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644)) {
        if (handle < 0 || flock(handle, LOCK_EX) != 0) throw std::runtime_error("cannot lock " + file.string());
    }
    ~FileLock() { close(handle); }
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

private:
    int handle;
};

struct Clip {
    int32_t rate = 0;
    int64_t samples = 0;
};

// The sample rate stands in the first packet, the number of samples in the head of the last page.
Clip readClip(const fs::path& ogg) {
    // An Ogg page has at most 27 bytes of header, 255 of segment table and 255 times 255 of data,
    // which makes 65307. A tail of that length reaches back to the start of the last page.
    constexpr size_t largestPage = 65307;
    std::ifstream in(ogg, std::ios::binary);
    const size_t size = fs::file_size(ogg);
    std::string head(std::min<size_t>(size, 128), '\0'), tail(std::min(size, largestPage), '\0');
    in.read(head.data(), static_cast<std::streamsize>(head.size()));
    in.seekg(static_cast<std::streamoff>(size - tail.size()))
        .read(tail.data(), static_cast<std::streamsize>(tail.size()));
    // The length is given because the pattern ends in a zero byte, at which a plain literal would
    // be cut short.
    const size_t packet = head.find("\1vorbis"), page = tail.rfind(std::string_view("OggS\0", 5));
    if (packet == std::string::npos || packet + 16 > head.size() || page == std::string::npos ||
        page + 14 > tail.size())
        return {};
    Clip clip;
    // Seven bytes of packet mark, four of version and one of channels come before the rate. In the
    // page, the sample count follows four letters, a version and a flag byte. Both are
    // little-endian and copied as they stand, so the machine must be too.
    std::memcpy(&clip.rate, &head[packet + 12], sizeof clip.rate);
    std::memcpy(&clip.samples, &tail[page + 6], sizeof clip.samples);
    return clip;
}

void renderSounds(const Workshop& shop, const fs::path& folder) {
    const fs::path renderer = shop.source / "sound/render-sounds", stamp = folder / ".sources";
    if (!fs::exists(renderer)) return;
    std::string sources;
    // File names go into the hash as well, so renaming a source also leads to a new rendering.
    for (const fs::path& file : shop.files("sound", {".tsv", ".abc", ".py", "render-sounds"}))
        sources += file.filename().string() + readFile(file);
    if (readFile(stamp) == hashOf(sources)) return;
    // Removed before the work starts: if a run broke off, the old stamp would match again once the
    // sources were changed back, and half-made sounds would pass as finished.
    fs::remove(stamp);

    StatusLine status;
    std::vector<std::string> faults;
    // Progress goes to the status line and lines that begin with the folder are dropped. The rest
    // is kept, but only told if the renderer fails.
    const auto hear = [&](const std::string& line) {
        if (line.starts_with("Rendering ")) status.say(line);
        else if (!line.starts_with(folder.native())) faults.push_back(line);
    };
    const int failure = runProgram({"python3", renderer, folder, "--jobs", std::to_string(shop.jobs)}, hear);
    if (!failure) return writeFile(stamp, hashOf(sources));
    complain(shop.placeOf(renderer), "not all sounds could be rendered");
    for (const std::string& fault : faults) complain(fault);
}

// The installed font of exactly that PostScript name, never a substitute: the texts are fitted to these.
fs::path fontNamed(const char* name) {
    FcPattern* wanted = FcPatternBuild(nullptr, FC_POSTSCRIPT_NAME, FcTypeString, name, nullptr);
    FcObjectSet* asked = FcObjectSetBuild(FC_FILE, nullptr);
    FcFontSet* found = FcFontList(nullptr, wanted, asked);
    fs::path best;
    // Several files may carry the name; the smallest path is taken, so the choice does not hang on
    // the order of the list. The text belongs to the font set, so it is copied into a path before
    // that is destroyed.
    for (int i = 0; found && i < found->nfont; ++i) {
        FcChar8* text = nullptr;
        if (FcPatternGetString(found->fonts[i], FC_FILE, 0, &text) != FcResultMatch) continue;
        const fs::path file = reinterpret_cast<const char*>(text);
        if (best.empty() || file < best) best = file;
    }
    if (found) FcFontSetDestroy(found);
    FcObjectSetDestroy(asked);
    FcPatternDestroy(wanted);
    return best;
}

// An equal file is left untouched, and so keeps its time of change.
void writeIfChanged(const fs::path& target, const std::string& bytes) {
    if (readFile(target) != bytes) writeFile(target, bytes);
}

}  // namespace

Tree bakeSounds(const Workshop& shop) {
    const fs::path folder = shop.cache / "sounds";
    fs::create_directories(folder);
    std::optional<FileLock> lock;
    // With data-only nothing is rendered, locked or copied; the lengths come from whatever sounds
    // the cache already holds.
    if (!shop.dataOnly) {
        lock.emplace(shop.cache / "sounds.lock");
        renderSounds(shop, folder);
    }
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".ogg") files.push_back(entry.path());
    // A directory is listed in no certain order, so sorting keeps the output the same from run to
    // run.
    std::ranges::sort(files);

    Node lengths = mapAt();
    for (const fs::path& file : files) {
        const Clip clip = readClip(file);
        if (clip.rate <= 0 || clip.samples <= 0) complain(file.string() + ": an empty or damaged sound");
        else if (clip.rate != engine::soundRate)
            complain(file.string() + ": at " + std::to_string(clip.rate) + " Hz, which the game would play at " +
                     std::to_string(engine::soundRate));
        // Divides by the game's rate, not the clip's own: a clip of 2 seconds at half that rate is
        // listed with 1 second, besides the complaint.
        lengths.items.emplace_back(file.stem(), numberTree(static_cast<double>(clip.samples) / engine::soundRate));
    }
    if (!shop.dataOnly) mirror(files, shop.out / "sounds");
    return finish(std::move(lengths));
}

void copyFonts(const Workshop& shop) {
    const struct {
        const char *file, *package;
        std::vector<const char*> names;  // a newer version of the package may give its font another
    } fonts[]{{"text.ttf", "fonts-lato", {"Lato-Bold"}},
              {"heavy.ttf", "fonts-lato", {"Lato-Black"}},
              {"title.ttf", "fonts-bebas-neue", {"BebasNeueBold", "BebasNeue-Regular"}}};
    for (const auto& [file, package, names] : fonts) {
        std::string bytes;
        // The names are tried in turn until one yields a file with content.
        for (const char* name : names)
            if (bytes.empty()) bytes = readFile(fontNamed(name));
        if (bytes.empty())
            throw std::runtime_error(std::string("the font ") + names[0] + " is not installed; on Debian it is in " +
                                     package);
        writeIfChanged(shop.out / "fonts" / file, bytes);
    }
}

void copyLicences(const Workshop& shop) {
    for (const fs::path& file : shop.files("licences", {".txt"}))
        writeIfChanged(shop.out / "licences" / file.filename(), readFile(file));
}

}  // namespace baker
