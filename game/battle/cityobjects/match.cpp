#include "game/battle/cityobjects/match.h"

namespace battle {

// The views point into the content, which stays for the whole run.
Match::Match(Data row) {
    for (Data part : row["name"]) parts.emplace_back(part.text());
    for (Data name : row["equals"]) names.push_back(name.text());
    for (Data tipe : row["tipe"]) tipes.push_back(tipe.text());
}

bool Match::operator()(Word name, std::string_view tipe) const {
    return std::ranges::any_of(parts, [&](const Word& part) { return name.has(part); }) ||
           std::ranges::count(names, name.text) > 0 || std::ranges::count(tipes, tipe) > 0;
}

}  // namespace battle
