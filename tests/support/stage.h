#pragma once

#include "tests/support/player.h"

namespace tests {

// A component that notes what happens to it, and does whatever a test asks for.
class probe : public Component {
public:
    static List<std::string> notes;  // "NAME awake", "NAME entered OTHER", ...
    static bool noting;

    FIELD(int, strength, 1);
    PART(mcfriend);
    int touching = 0;
    std::function<void()> onStart, onUpdate, onEvent;
    std::function<void(Object&)> onEntered, onLeft;

    void note(const std::string& what) const;
    void awake() override { note("awake"); }
    void enabled() override { note("enabled"); }
    void start() override;
    void update() override;
    void entered(Object& other) override;
    void left(Object& other) override;
    void pointerPressed() override { note("pressed"); }
    void pointerReleased() override { note("released"); }
    void pointerLeft() override { note("pointer left"); }
    void event(int number);
};

// The engine without the game: an empty scene, and templates that the test writes itself.
// They have no pictures, since picture numbers belong to the game's content.
class Stage {
public:
    explicit Stage(const std::string& templates = "");
    ~Stage();

    Object& spawn(const std::string& key, Vec3 at = {});
    void openAsScene(const std::string& key);
    static probe& actor(const std::string& name = "actor") { return Object::create(name).add<probe>(); }
    static void step(int frames = 1);
    static std::string notes();  // since the last call, with commas between

    Player player;

private:
    Data templates;
};

}  // namespace tests
