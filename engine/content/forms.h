#pragma once

#include "engine/content/check.h"

#include <map>

namespace engine {

// What a value must look like. `words` is one of a choice, split at spaces; `own` is checked elsewhere.
struct Form {
    enum Shape { own, text, number, flag, point, scale, color, words, layer, sorting, sound } shape;
    const char* choice = "";

    void check(Check& check, const std::string& key, Data value) const;
};

using Forms = std::map<std::string, Form, std::less<>>;

// Complains unless it is a map with only these keys, each in its form.
void checkMap(Check& check, const std::string& what, Data map, const Forms& forms);

}  // namespace engine
