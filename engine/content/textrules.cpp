#include "engine/content/content.h"
#include "engine/content/rules.h"

#include <SDL_ttf.h>

#include <map>

namespace engine {
namespace {

// 0 for bytes that are no UTF-8.
uint32_t codeOf(std::string_view character) {
    const auto lead = static_cast<unsigned char>(character[0]);
    const size_t length = lead < 0x80 ? 1 : lead < 0xc0 ? 0 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
    if (length != character.size()) return 0;
    uint32_t code = length == 1 ? lead : lead & (0x7f >> length);
    for (const char byte : character.substr(1)) code = code << 6 | (byte & 0x3f);
    return code;
}

class Alphabet {
public:
    explicit Alphabet(const std::string& name) : name(name) {
        TTF_Init();
        font = TTF_OpenFont((Content::folder() + "/fonts/" + name + ".ttf").c_str(), 12);
    }
    ~Alphabet() {
        if (font) TTF_CloseFont(font);
        TTF_Quit();
    }
    Alphabet(const Alphabet&) = delete;
    Alphabet& operator=(const Alphabet&) = delete;

    bool covers(Data text, Check& check) {
        if (!font) throw Missing("the font '" + name + "' cannot be opened");
        const std::string_view all = text.text();
        for (size_t from = 0, to = 1; from < all.size(); from = to++) {
            while (to < all.size() && (all[to] & 0xc0) == 0x80) ++to;
            const std::string_view character = all.substr(from, to - from);
            if (character == "\n" || has(codeOf(character))) continue;
            check.complain(text, "the font '" + name + "' lacks the character '" + std::string(character) + "'");
            return false;
        }
        return true;
    }

    const std::string name;

private:
    bool has(uint32_t code) {
        const auto [entry, isNew] = known.try_emplace(code);
        if (isNew) entry->second = code != 0 && TTF_GlyphIsProvided32(font, code);
        return entry->second;
    }

    TTF_Font* font = nullptr;
    std::map<uint32_t, bool> known;
};

}  // namespace

void checkTexts(Check& check) {
    Alphabet alphabets[] = {Alphabet("text"), Alphabet("heavy"), Alphabet("title")};
    for (const Data table : Content::texts()) {
        for (const Data row : table) {
            for (int column = 0; column < row.size(); ++column) {
                if (row[column].text().find_first_not_of(' ') == std::string::npos)
                    check.complain(row, "an empty cell for language " + std::to_string(column + 1));
                for (Alphabet& alphabet : alphabets)
                    if (!alphabet.covers(row[column], check)) break;
            }
        }
    }
    for (const auto& [name, object] : Check::allObjects()) {
        const Data label = object["label"];
        for (Alphabet& alphabet : alphabets)
            if (alphabet.name == (label["font"] ? label["font"].text() : "text")) alphabet.covers(label["text"], check);
    }
}

}  // namespace engine
