#pragma once

#include <optional>
#include <string>

namespace state {

// A save on its way to the cloud. It is kept on this device from savegame until the cloud has
// confirmed it, so that neither a failure nor the end of the program loses it.
struct UnsentSave {
    std::string description;
    std::string lastSeen;  // the description that the cloud's game had, as far as we knew
    std::string bytes;

    bool keep() const;
    static std::optional<UnsentSave> kept();  // throws Files::Unreadable
    static void forget();

    // Whether somebody has saved to the cloud since, judging by the description it has now.
    bool overtakenBy(const std::string& cloudDescription) const;
};

}  // namespace state
