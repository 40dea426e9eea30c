#pragma once

#include <source_location>
#include <string>
#include <vector>

namespace engine {

// What enters itself under a name before main: operations, behaviour words, a vorl's moves. A second
// one of the same name would be dropped without a word, so the checker refuses it.
struct Entries {
    using Place = std::source_location;

    // False when it was claimed before. The same name may stand once in each `table`.
    static bool claim(const std::string& what, Place place, const void* table = nullptr);
    static void refuse(const std::string& what, Place place, Place first);
    static const std::vector<std::string>& doubled();  // a complaint each, with both places

    static std::string text(std::string_view file, unsigned line);  // "game/ui/clicks.cpp:12"
    static std::string text(Place place) { return text(place.file_name(), place.line()); }
};

}  // namespace engine
