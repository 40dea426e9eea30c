#pragma once

#include <chrono>
#include <mutex>
#include <string>

namespace baker {

// One line in the terminal that says how far a long step is. It goes with this object; until then nothing else should
// be printed. Output to a file or a pipe holds no trace of it.
class StatusLine {
public:
    StatusLine();
    ~StatusLine();
    void say(const std::string& text);  // from any thread, and as often as it likes: only some are drawn

private:
    using Clock = std::chrono::steady_clock;

    const bool possible;
    std::mutex guard;
    Clock::time_point next;
    bool drawn = false;
};

}  // namespace baker
