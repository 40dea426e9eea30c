// Names of objects, and the words that rules look for in them.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Object;

// A part of a name. It carries one bit for each pair of letters in it, so that nearly every "no"
// is a single bit test.
struct Word {
    template <size_t N>
    consteval Word(const char (&literal)[N]) : Word(std::string_view(literal, N - 1)) {}
    constexpr Word(std::string_view text) : text(text) {
        for (size_t i = 1; i < text.size(); ++i) pairs |= uint64_t{1} << ((text[i - 1] * 7 + text[i] * 3) & 63);
    }
    Word(const std::string& text) : Word(std::string_view(text)) {}

    bool has(const Word& part) const {
        return (pairs & part.pairs) == part.pairs && text.find(part.text) != std::string_view::npos;
    }

    std::string_view text;
    uint64_t pairs = 0;
};

// One for each text ever used as a name; it knows who carries it.
struct Name {
    static Name& of(std::string_view text);
    std::string text;
    Word word{""};
    std::vector<Object*> carriers;
};

}  // namespace engine
