#include "engine/application/desktop.h"

#include "engine/application/log.h"

#include <SDL.h>
#include <pthread.h>
#include <sys/prctl.h>

#include <csignal>

namespace engine {
namespace {

constexpr const char* name = "Vorl";

bool seen() {
    const char* driver = SDL_GetCurrentVideoDriver();
    return driver && SDL_strcmp(driver, "offscreen") != 0 && SDL_strcmp(driver, "dummy") != 0;
}

// SDL takes these signals for a closed window, which a waiting box never notices. The box is a process of its own.
void endWithSignals() {
    for (const int signal : {SIGINT, SIGTERM})
        if (std::signal(signal, SIG_DFL) == SIG_IGN) std::signal(signal, SIG_IGN);
    pthread_atfork(nullptr, nullptr, [] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
}

}  // namespace

// SDL falls back on a driver that shows nothing.
bool Desktop::connect() {
    SDL_SetHint(SDL_HINT_APP_NAME, name);
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", name, false);  // Wayland takes it too
    if (!SDL_WasInit(SDL_INIT_VIDEO) && SDL_Init(SDL_INIT_VIDEO) != 0) return false;
    const char* wanted = SDL_getenv("SDL_VIDEODRIVER");
    return seen() || (wanted && *wanted);
}

void Desktop::alert(const std::string& words) {
    warn(words);
    if (!seen()) return;
    endWithSignals();
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, name, words.c_str(), nullptr);
}

}  // namespace engine
