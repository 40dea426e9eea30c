// Turns content/ into what the game loads, then lets the game check it. See docs/content.md.
#include "tools/baker/illustrator.h"
#include "tools/baker/inheritance.h"
#include "tools/baker/media.h"
#include "tools/baker/sources.h"

#include <iostream>

namespace baker {
namespace {

constexpr const char* usage =
    "usage: baker --source DIR --out DIR --cache DIR [--checker PROGRAM --code DIR] [--jobs N] [--data-only]\n"
    "  --checker    the game, which checks the result against its components\n"
    "  --code       the project's folder, whose rules it checks too\n"
    "  --jobs       works on so many processors at a time, not on all\n"
    "  --data-only  makes no pictures or sounds; the result can be checked but not played\n";

// The checker and the code folder are given together or not at all.
struct Options {
    Workshop shop;
    std::string checker, code;
};

// Gives nothing when a word is unknown, a value is missing or a needed folder is not named, and
// main() then prints the usage. A source folder that does not exist makes fs::canonical throw
// instead.
std::optional<Options> readOptions(const std::vector<std::string>& words) {
    Options options;
    Workshop& shop = options.shop;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        if (word == "--data-only") shop.dataOnly = true;
        else if (++i == words.size()) return {};
        else if (word == "--source") shop.source = fs::canonical(words[i]);
        else if (word == "--out") shop.out = fs::absolute(words[i]);
        else if (word == "--cache") shop.cache = fs::weakly_canonical(fs::absolute(words[i]));
        else if (word == "--checker") options.checker = words[i];
        else if (word == "--code") options.code = words[i];
        else if (word == "--jobs") shop.jobs = std::max(0, std::atoi(words[i].c_str()));
        else return {};
    }
    // atoi gives 0 for a word that is no number, and negative counts are raised to 0, so `--jobs
    // x` and `--jobs -2` are both refused here.
    if (shop.source.empty() || shop.out.empty() || shop.cache.empty() || !shop.jobs) return {};
    if (options.checker.empty() != options.code.empty()) return {};
    return options;
}

Tree readFolder(const Workshop& shop, const char* folder, const char* kind) {
    return joinMaps(readMaps(shop, shop.files(folder, {".yaml"})), kind);
}

Tree readPalettes(const Workshop& shop) {
    const fs::path file = shop.source / "palettes.yaml";
    // The palettes are optional; without the file there is an empty map.
    return fs::exists(file) ? joinMaps(readMaps(shop, {file}), "palette") : finish(mapAt());
}

std::map<std::string, std::vector<fs::path>> sceneFiles(const Workshop& shop) {
    std::map<std::string, std::vector<fs::path>> scenes;
    for (const fs::path& file : shop.files("scenes", {".yaml"})) {
        // The first component of the name decides the scene, so several files in one folder make
        // up one scene. Where the name is "night-market/houses", the scene is "night market".
        std::string name = *fs::path(shop.nameOf(file, "scenes")).begin();
        std::ranges::replace(name, '-', ' ');
        scenes[name].push_back(file);
    }
    return scenes;
}

void bakeObjects(const Workshop& shop, Pictures& pictures, Node& content) {
    const Tree written = readFolder(shop, "templates", "template"), clips = readFolder(shop, "clips", "clip");
    const Tree palettes = readPalettes(shop);
    // Both helpers keep a reference to the palettes, which must therefore live as long as they do.
    Inheritance inheritance(*written, *clips, *palettes);
    Illustrator illustrator(pictures, *palettes);

    Node templates = *written, scenes = mapAt();
    // Inheritance comes first, because a picture depends on keys and palettes that may stand in a
    // template. Only the copy is overwritten, so later templates and scenes still build on the
    // entries as written.
    for (auto& [key, object] : templates.items) object = illustrator.illustrate(*inheritance.object(object));
    for (const auto& [name, files] : sceneFiles(shop)) {
        // Every scene in the map has at least one file, so front() is there. Where two files speak
        // of the same part, the later one wins.
        const Tree scene = inheritance.scene(readMaps(shop, files), shop.placeOf(files.front()));
        scenes.set(name, illustrator.illustrate(*scene));
    }
    content.set("templates", finish(std::move(templates)));
    content.set("scenes", finish(std::move(scenes)));
}

bool bake(const Options& options) {
    const Workshop& shop = options.shop;
    copyFonts(shop);
    copyLicences(shop);
    if (!shop.dataOnly) bakeIcon(shop);
    // Left to the end of the program: taking them apart would be a good share of a small bake.
    Node& content = *new Node(mapAt());
    Pictures& pictures = *new Pictures(shop);
    content.set("tables", readTables(shop));
    content.set("texts", readTexts(shop));
    // Has to come before the pages are packed, since it is here that the pictures are asked for.
    bakeObjects(shop, pictures, content);
    content.set("pages", shop.dataOnly ? finish(listAt()) : pictures.packPages());
    content.set("pictures", pictures.list());
    content.set("sounds", bakeSounds(shop));
    writeFile(shop.out / "content.bin", encode(content));

    // Complaints do not stop the work: the content is written even so, and a single one makes the
    // bake count as failed.
    for (const std::string& line : complaints()) std::cerr << line << '\n';
    return complaints().empty();
}

bool check(const Options& options) {
    // Without a checker there is nothing to fail, so this counts as passed.
    if (options.checker.empty()) return true;
    const int status = runProgram({options.checker, "--content", options.shop.out, "--check", options.code});
    // A status of 1 also fails the bake, but only a higher one is reported here as a check that
    // broke off.
    if (status > 1) std::cerr << options.checker << " did not finish its check (status " << status << ")\n";
    return status == 0;
}

}  // namespace
}  // namespace baker

int main(int count, char** arguments) {
    try {
        const auto options = baker::readOptions({arguments + 1, arguments + count});
        if (!options) {
            std::cerr << baker::usage;
            return 2;
        }
        const bool baked = baker::bake(*options);
        // The check stands first so that it runs even after a bake with complaints. The program
        // ends with 0 when both succeed, 1 when either fails, and 2 for wrong options or an
        // exception.
        return baker::check(*options) && baked ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << "baker: " << error.what() << '\n';
        return 2;
    }
}
