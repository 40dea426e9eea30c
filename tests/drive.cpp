// Plays a story: drive [--window] [--shots FOLDER] FILE, or "-" for the standard input.
#include "engine/application/window.h"
#include "tests/support/player.h"

#include <fstream>
#include <iostream>
#include <optional>
#include <sstream>
#include <thread>

namespace {

std::string readStory(const std::string& file) {
    std::ifstream stream(file);
    if (file != "-" && !stream) throw std::runtime_error(file + " cannot be read");
    std::ostringstream text;
    // An empty story sets the fail bit of the text stream, but str() still returns an empty
    // string.
    text << (file == "-" ? std::cin.rdbuf() : stream.rdbuf());
    return text.str();
}

// Shows every other frame, at the game's own pace.
void watch(Window& window) {
    // The deadline is kept from call to call, so the pace does not drift with the time that
    // drawing takes.
    static auto due = std::chrono::steady_clock::now();
    if (World::frame() % 2) return;
    window.pollEvents(false);
    window.show();
    // After a slow frame the deadline moves up to the present, so lost time is not made up by a
    // rush of frames.
    due = std::max(due + std::chrono::milliseconds(20), std::chrono::steady_clock::now());
    std::this_thread::sleep_until(due);
}

}  // namespace

// The try covers the whole body, so an unreadable file and an exception from the story both end in
// a warning and exit code 1.
int main(int count, char** arguments) try {
    std::string file, shots;
    bool watched = false;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        if (option == "--window") watched = true;
        else if (option == "--shots" && i + 1 < count) shots = arguments[++i];
        else file = option;
    }
    if (file.empty()) throw std::runtime_error("usage: drive [--window] [--shots FOLDER] FILE");

    tests::Player player;
    player.shotFolder = shots;
    std::optional<Window> window;
    if (watched) {
        window.emplace("Vorl").mayFillScreen = false;
        Screen::setDisplay(1280, 720);  // the story's points are meant for this size
        player.afterFrame = [&] { watch(*window); };
    }
    player.play(readStory(file), file);
    // Without a window the program ends with the story; with one, the game goes on until the
    // window's loop returns.
    if (window) {
        player.begin();
        window->run();
    }
    return 0;
} catch (const std::exception& error) {
    warn(error.what());
    return 1;
}
