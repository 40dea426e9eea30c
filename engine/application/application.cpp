#include "engine/application/application.h"

#include "engine/application/log.h"
#include "engine/application/window.h"
#include "engine/drawing/screen.h"
#include "engine/input/input.h"
#include "engine/services/gameservices.h"
#include "engine/world/scenes.h"
#include "engine/world/world.h"

#include <filesystem>

namespace engine {
namespace {

bool mobile = false, leaving = false, pointerShown = true;
int status = 0;

std::vector<void (*)()>& resets() {
    static std::vector<void (*)()> all;
    return all;
}

}  // namespace

NewRun::NewRun(void (*reset)()) { resets().push_back(reset); }

bool Application::isMobile() { return mobile; }
void Application::setMobile(bool isMobile) { mobile = isMobile; }
bool Application::quitting() { return leaving; }
int Application::exitStatus() { return status; }
void Application::showSystemPointer(bool show) { pointerShown = show; }
bool Application::systemPointerShown() { return pointerShown; }

void Application::quit(int exitStatus) {
    leaving = true;
    status = std::max(status, exitStatus);
}

bool Application::openAddress(const std::string& address) {
    const bool web = address.starts_with("http://") || address.starts_with("https://");
    if (!web || std::any_of(address.begin(), address.end(), [](unsigned char letter) { return letter <= ' '; })) {
        warn("not a web address: " + address);
        return false;
    }
    trace("opening " + address);
    return !Window::open() || SDL_OpenURL(address.c_str()) == 0;
}

void Application::moveSystemPointer(Vec2 screen) {
    if (Window* window = Window::open()) window->movePointer(screen);
    else Input::reportPointer(screen);
}

float Application::secondsSincePicture() { return Window::open() ? Window::open()->secondsSincePicture() : 1 / 60.f; }

void Application::begin(const std::string& firstScene) {
    World::clear();
    GameServices::reset();
    Screen::setResolution(Screen::displayWidth(), Screen::displayHeight(), false);
    leaving = false;
    pointerShown = true;
    status = 0;
    for (const auto reset : resets()) reset();
    Scenes::load(firstScene);
    Scenes::change();
}

std::string Application::contentFolder() {
    char* base = SDL_GetBasePath();
    const std::filesystem::path folder = base ? base : "./";
    SDL_free(base);
    return std::filesystem::exists(folder / "content") ? folder / "content" : folder / ".." / "content";
}

}  // namespace engine
