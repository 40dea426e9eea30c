#include "engine/application/window.h"
#include "engine/engine.h"
#include "engine/storage/files.h"

#include <random>

int main(int count, char** arguments) try {
    std::string content = Application::contentFolder();
    bool check = false, report = false;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        if (option == "--content" && i + 1 < count) content = arguments[++i];
        else if (option == "--data" && i + 1 < count) Files::setFolder(arguments[++i]);
        else if (option == "--mobile") Application::setMobile(true);
        else if (option == "--check") check = true;
        else if (option == "--report") report = true;
        else throw std::runtime_error("usage: vorl [--data FOLDER] [--mobile] [--content FOLDER] [--check [--report]]");
    }
    Content::load(content);
    if (check) return checkContent(report) ? 0 : 1;

    Window window("Vorl");
    Random::seed(std::random_device{}());
    Application::begin("splash");
    window.run();
    World::clear();
    return Application::exitStatus();
} catch (const std::exception& error) {
    warn(error.what());
    return 1;
}
