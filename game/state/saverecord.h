#pragma once

#include "game/state/save.h"

#include <optional>

namespace state {

// A Save as the bytes of the save files and of the cloud's saved game.
struct SaveRecord {
    static std::string write(const Save& save);

    // Nothing unless the bytes are a whole record with members of the right types. What older
    // versions left out, be it a field or the end of a row, has its new-game value.
    static std::optional<Save> read(std::string_view bytes);
};

}  // namespace state
