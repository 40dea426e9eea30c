/*
 * Remembers where each name was first claimed and collects a message for every later claim instead
 * of stopping the program.
 */
#include "engine/world/entries.h"

#include <map>

namespace engine {
namespace {

struct Register {
    std::map<std::pair<const void*, std::string>, Entries::Place> places;
    std::vector<std::string> doubled;
};

// Built on first use, so claims made during static initialisation find it ready.
Register& all() {
    static Register entries;
    return entries;
}

}  // namespace

// The table is part of the key: the same words under two tables do not clash.
bool Entries::claim(const std::string& what, Place place, const void* table) {
    const auto [first, isNew] = all().places.emplace(std::pair(table, what), place);
    if (!isNew) refuse(what, place, first->second);
    return isNew;
}

void Entries::refuse(const std::string& what, Place place, Place first) {
    all().doubled.push_back(text(place) + ": " + what + " stands twice; first at " + text(first));
}

const std::vector<std::string>& Entries::doubled() { return all().doubled; }

std::string Entries::text(std::string_view file, unsigned line) {
    return std::string(file) + ":" + std::to_string(line);
}

}  // namespace engine
