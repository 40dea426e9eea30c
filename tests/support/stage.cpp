#include "tests/support/stage.h"

#include "engine/world/blueprint.h"
#include "tests/support/scratch.h"

namespace tests {

COMPONENT(probe);
OPERATION(probe, event);

List<std::string> probe::notes;
bool probe::noting = true;

void probe::note(const std::string& what) const {
    if (noting) notes.add(object.key() + " " + what);
}

void probe::start() {
    note("start");
    if (onStart) onStart();
}

void probe::update() {
    if (onUpdate) onUpdate();
}

void probe::entered(Object& other) {
    ++touching;
    note("entered " + other.key());
    if (onEntered) onEntered(other);
}

void probe::left(Object& other) {
    --touching;
    note("left " + other.key());
    if (onLeft) onLeft(other);
}

void probe::event(int number) {
    note("event " + std::to_string(number));
    if (onEvent) onEvent();
}

Stage::Stage(const std::string& written) {
    Application::begin("examples");
    probe::notes.clear();
    probe::noting = true;
    if (written.empty()) return;
    const Scratch scratch;
    scratch.write("content/templates/stage.yaml", written);
    if (const Outcome outcome = scratch.bake({"--data-only"}); outcome.status) throw std::runtime_error(outcome.output);
    templates = scratch.baked()["templates"];
}

Stage::~Stage() { World::clear(); }

Object& Stage::spawn(const std::string& key, Vec3 at) {
    if (!templates[key]) throw std::runtime_error("the stage has no template " + key);
    return Blueprint::of(key, templates[key]).copy(at, nullptr);
}

void Stage::openAsScene(const std::string& key) { Blueprint::of(key, templates[key]).openAsScene(); }

void Stage::step(int frames) {
    for (int i = 0; i < frames; ++i) World::step();
}

std::string Stage::notes() {
    std::string all;
    for (const std::string& note : probe::notes) all += (all.empty() ? "" : ", ") + note;
    probe::notes.clear();
    return all;
}

}  // namespace tests
