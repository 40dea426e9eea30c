#include "engine/content/content.h"

#include "engine/content/datafile.h"

#include <fstream>
#include <stdexcept>

namespace engine {
namespace {

struct Loaded {
    std::string folder;
    std::unique_ptr<DataFile> file;
    Data tables, texts, templates, scenes, pictures, pages, sounds;
};

// Never destroyed: static objects may hold Data to their own end.
Loaded& loaded() {
    static Loaded* const content = new Loaded;
    return *content;
}

Data need(Data all, std::string_view name, const char* kind) {
    const Data found = all[name];
    if (!found) throw Missing(std::string("there is no ") + kind + " '" + std::string(name) + "'");
    return found;
}

}  // namespace

void Content::load(const std::string& folder) {
    Loaded& content = loaded();
    if (content.file) return;
    std::ifstream in(folder + "/content.bin", std::ios::binary | std::ios::ate);
    if (!in) throw std::runtime_error("no baked content in " + folder + "; run tools/bake");
    std::string bytes(static_cast<size_t>(in.tellg()), '\0');
    in.seekg(0).read(bytes.data(), static_cast<std::streamsize>(bytes.size()));

    content.file = std::make_unique<DataFile>(bytes);
    content.folder = folder;
    const Data root = content.file->root();
    content.tables = root["tables"];
    content.texts = root["texts"];
    content.templates = root["templates"];
    content.scenes = root["scenes"];
    content.pictures = root["pictures"];
    content.pages = root["pages"];
    content.sounds = root["sounds"];
}

const std::string& Content::folder() { return loaded().folder; }
Data Content::table(std::string_view name) { return need(tables(), name, "table"); }
Data Content::tables() { return loaded().tables; }
Data Content::text(std::string_view name) { return need(texts(), name, "text table"); }
Data Content::texts() { return loaded().texts; }
Data Content::templates() { return loaded().templates; }
Data Content::scenes() { return loaded().scenes; }
Data Content::pictures() { return loaded().pictures; }
Data Content::pages() { return loaded().pages; }
Data Content::sounds() { return loaded().sounds; }

}  // namespace engine
