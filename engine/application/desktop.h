#pragma once

#include <string>

namespace engine {

// What there is to be seen on, before and besides the game's window.
class Desktop {
public:
    // False without a display. An unseen one counts only when SDL_VIDEODRIVER asks for it.
    static bool connect();
    static bool onX11();
    static void refuseText();  // once the game's window has the keys
    // Says why the game cannot go on: in the log and, once connected, in a box that waits for its button.
    static void alert(const std::string& words);
};

}  // namespace engine
