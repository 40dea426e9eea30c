#include "engine/application/desktop.h"

#include "engine/application/log.h"

#include <SDL.h>

namespace engine {
namespace {

bool seen() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && SDL_strcmp(driver, "offscreen") != 0 && SDL_strcmp(driver, "dummy") != 0;
}

}  // namespace

// SDL falls back on a driver that shows nothing.
bool Desktop::connect() {
    if (!SDL_WasInit(SDL_INIT_VIDEO) && SDL_Init(SDL_INIT_VIDEO) != 0) return false;
    const char* wanted = SDL_getenv("SDL_VIDEODRIVER");
    return seen() || (wanted && *wanted);
}

void Desktop::alert(const std::string& words) {
    warn(words);
    if (seen()) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Vorl", words.c_str(), nullptr);
}

}  // namespace engine
