#pragma once

#include "game/state/handover.h"
#include "game/state/splashscript.h"
#include "tests/support/player.h"

#include <gtest/gtest.h>

namespace tests {

// A new game, for the tests of the screens before the den.
class Menus : public testing::Test {
protected:
    void TearDown() override { EXPECT_EQ(World::faults(), 0) << World::lastFault(); }

    void openTitle() { player.play("scene \"main menu\"\nuntil object btnstartgame 2"); }
    void openOptions() {
        openTitle();
        player.play("click btnmainmenuoptions\nrun 0.3");
    }
    void openSelection() { player.play("scene \"vorl selection\"\nrun 0.6"); }

    static Object& shown(const char* name) { return *Object::find(name); }
    static const std::string& words(const char* name) { return shown(name).label().text(); }
    void pointAt(Vec3 world) {
        Input::reportPointer(Camera::toScreen(world));
        player.step();
    }
    void mouse(bool down) {
        Input::reportKey("Mouse0", down);
        player.step();
    }

    Player player;
    state::Settings& settings = state::splashscript::settings;
    state::Progress& progress = state::splashscript::progress;
    state::Handover& handover = state::splashscript::handover;
};

}  // namespace tests
