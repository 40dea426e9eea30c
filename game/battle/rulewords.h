#pragma once

#include <filesystem>

namespace battle {

// The project's folder, in which the checker reads the rules' words. A game that is played needs none.
inline std::filesystem::path ruleSources;

}  // namespace battle
