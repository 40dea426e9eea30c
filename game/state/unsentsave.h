#pragma once

#include "engine/engine.h"
#include "engine/services/gameservices.h"

#include <optional>
#include <string>

namespace state {

// A save on its way to the cloud. It is kept on this device from savegame until the cloud has confirmed it, so that
// neither a failure nor the end of the program loses it. Each account of each service has its own.
struct UnsentSave {
    GameServices::SavedGame game;  // with the version on which it builds
    std::string bytes;

    bool keep() const;
    static std::optional<UnsentSave> kept();  // throws Files::Unreadable
    static void forget();
};

}  // namespace state
