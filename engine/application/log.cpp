#include "engine/application/log.h"

#include <cstdlib>
#include <iostream>

namespace engine {

void warn(std::string_view line) { std::cerr << line << '\n'; }

void trace(std::string_view line) {
    static const bool wanted = std::getenv("VORL_TRACE") != nullptr;
    if (wanted) warn(line);
}

}  // namespace engine
