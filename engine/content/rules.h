// The rules that hold for all content, whatever the game makes of it.
#pragma once

#include "engine/content/check.h"

namespace engine {

void checkObjects(Check& check);  // templates, scenes, layers, and the templates that code names
void checkEntries(Check& check);  // nothing that code enters by name stands twice
void checkTexts(Check& check);    // text tables and labels

inline std::vector<Data> oneOrMany(Data data) {
    return data.isValue() ? std::vector{data} : std::vector<Data>(data.begin(), data.end());
}

}  // namespace engine
