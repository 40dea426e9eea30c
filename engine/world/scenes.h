#pragma once

#include <string>

namespace engine {

class Scenes {
public:
    static void load(const std::string& name);  // at the end of the frame; the last call counts
    static const std::string& current();
    static bool exists(const std::string& name);

    // For the engine.
    static void change();
    static void forget();
};

}  // namespace engine
