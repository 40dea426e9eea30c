#pragma once

#include "game/state/save.h"

#include <optional>

namespace state {

// The save in the preference store: a key for each field, with the vorl's or the row's number
// behind it where there are several. Numbers are stored whole, lists as "1,2,3,".
struct PreferenceSave {
    static void save();
    static void load();

    // The items that a comma ends; as numbers, nothing when one of them is none.
    static std::optional<List<int>> dechiperthisstring(std::string_view text);
    static List<std::string> dechiperthisstring2(std::string_view text);
};

}  // namespace state
