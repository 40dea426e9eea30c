#pragma once

#include "game/state/save.h"

#include <optional>

namespace state {

// The moment of a save as saves hold it: day, month, year, hour, minute.
struct SavedTime {
    static List<int> now();
    static std::optional<Date> date(const List<int>& time);  // nothing when there is no such moment

    // As the cloud's saved game is described: "7/3/2026", a line break, "09:05".
    static std::string description(const List<int>& time);
    static std::string shown(const std::string& described);  // a stranger's date, and nothing else that he wrote

    static void showAsLocal(const List<int>& time);  // for the main menu's "last saved"
};

}  // namespace state
