#include "tools/baker/statusline.h"

#include <sys/ioctl.h>
#include <unistd.h>

#include <cstdlib>
#include <iostream>
#include <string_view>

namespace baker {
namespace {

constexpr std::chrono::milliseconds pause{50};  // what is done sooner needs no line

bool canErase() {
    const char* terminal = std::getenv("TERM");
    return isatty(STDERR_FILENO) && terminal && *terminal && std::string_view(terminal) != "dumb";
}

// A line that wraps could not be taken back.
size_t longest() {
    winsize size{};
    return ioctl(STDERR_FILENO, TIOCGWINSZ, &size) == 0 && size.ws_col ? size.ws_col - 1 : 79;
}

}  // namespace

StatusLine::StatusLine() : possible(canErase()), next(Clock::now() + pause) {}

StatusLine::~StatusLine() {
    if (drawn) std::cerr << "\r\x1b[K";
}

void StatusLine::say(const std::string& text) {
    if (!possible) return;
    const std::lock_guard lock(guard);
    if (Clock::now() < next) return;
    std::cerr << "\r" + text.substr(0, longest()) + "\x1b[K";
    next = Clock::now() + pause;
    drawn = true;
}

}  // namespace baker
