#include "game/state/rehearsal.h"

#include "engine/engine.h"
#include "engine/services/localservices.h"
#include "engine/storage/files.h"
#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "game/state/stage.h"

#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

namespace state {
namespace {

constexpr int frames = 3;
constexpr unsigned longestSeconds = 60;
enum Outcome { wentWell = 100, wentWrong };    // no scene ends a process with these
constexpr const char* begunScenes = "scenes";  // a file, whose last line says where a process ended

struct ScratchFolder {
    std::string path = std::filesystem::temp_directory_path() / "vorl-check-XXXXXX";
    ScratchFolder() {
        if (!::mkdtemp(path.data())) throw std::runtime_error("cannot make " + path);
        Files::setFolder(path);
    }
    ~ScratchFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
};

void open(const std::string& scene, int vorl, int stage) {
    Application::begin("splash");
    World::step();
    splashscript::readtextasset();  // as the main menu would have
    splashscript::handover.vorlused = vorl;
    splashscript::handover.cityselected = stage;
    Scenes::load(scene);
    for (int frame = 0; frame < frames; ++frame) World::step();
}

bool beginsWell(const std::string& scene, int vorl, int stage) {
    const std::string place = Content::scenes()[scene].where() + ": the scene \"" + scene + "\" with " +
                              Content::table("vorls")[vorl]["name"].text() + " on stage " + numText(stage);
    std::ofstream(Files::folder() / begunScenes, std::ios::app) << '\n' << place;
    std::string wrong;
    try {
        open(scene, vorl, stage);
        wrong = World::lastFault().substr(0, World::lastFault().find(", at "));  // the log has said where
    } catch (const std::exception& error) {
        wrong = error.what();
    }
    if (!wrong.empty()) warn(place + " goes wrong: " + wrong);
    else if (Application::quitting() && Application::exitStatus() == 0) warn(place + " ends the game");
    return wrong.empty() && !Application::quitting();
}

bool allBeginWell() noexcept {
    bool good = true;
    for (const auto& [scene, parts] : Content::scenes().entries()) {
        good &= beginsWell(scene, 0, 0);
        if (Application::quitting()) return false;  // the start-up failed, and has said why
    }
    if (!good) return false;  // or each battle would say the same
    const int vorls = Content::table("vorls").size();
    for (int turn = 1; turn < std::max<int>(vorls, Stage::count); ++turn)
        good &= beginsWell("ingame", turn % vorls, turn % Stage::count);
    return good && !Data::misread();
}

}  // namespace

bool rehearse() {
    const ScratchFolder folder;
    LocalServices::sharedFolder.clear();
    const pid_t child = ::fork();
    if (child == 0) {
        ::alarm(longestSeconds);
        ::_exit(allBeginWell() ? wentWell : wentWrong);
    }
    int status = -1;
    ::waitpid(child, &status, 0);
    const int outcome = WIFEXITED(status) ? WEXITSTATUS(status) : 0;
    const std::string begun = Files::read(begunScenes).value_or("content");
    if (outcome != wentWell && outcome != wentWrong) warn(begun.substr(begun.rfind('\n') + 1) + " ends the game");
    return outcome == wentWell;
}

}  // namespace state
